/*
 * Reads the spatial blend and the maximum distance from a live source or from authored event data
 * and applies one rule to both.
 */
#include "audio/AudibleDistance.h"

#include "audio/events/ACommonAudioEventData.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::Audio {

using namespace ::QLCore::AudioSystem::EventData;

namespace {

float DistanceOf(float spatialBlend, float maxDistance) {
    // With a maximum of 20, a blend of 0.9 still gives infinity, and a blend of 1 gives 20.
    return spatialBlend >= 1 ? maxDistance : std::numeric_limits<float>::infinity();
}

}

float AudibleDistance::Of(const Engine::AudioSource& source) {
    return DistanceOf(source._spatialBlend, source._maxDistance);
}

float AudibleDistance::Of(const AAudioEventData& data) {
    const auto* common = dynamic_cast<const ACommonAudioEventData*>(&data);
    // Other kinds of event data count as not spatial, which makes their distance infinite.
    return common ? DistanceOf(common->SpatialBlend, common->MAXDistance) : DistanceOf(0, 0);
}

}
