/*
 * Turns the smoothed frame duration into a frame rate and maps its place between the two frame
 * rate limits to a place between the two operation limits.
 */
#include "assets/rules/SmoothFramerateScalingRule.h"

#include "engine/core/Clock.h"
#include "engine/values/Math.h"

namespace Quenlow::AddressableExtras::Rules {

int SmoothFramerateScalingRule::MaxConcurrentOperations() const {
    const float seconds = Engine::Clock::SmoothedFrameDuration();
    const float framerate = seconds == 0 ? std::numeric_limits<float>::infinity() : 1 / seconds;
    // With limits of 30 and 60 frames and of 1 and 4 operations, a duration of 0.025 s gives 40
    // frames per second, a factor of about 1/3 and 2 operations.
    const float factor =
        Engine::InverseLerp(static_cast<float>(MinFramerate), static_cast<float>(MaxFramerate), framerate);
    // lrint rounds halves to the even neighbour.
    return static_cast<int>(std::lrint(
        Engine::Lerp(static_cast<float>(MinOperations), static_cast<float>(MaxOperations), factor)));
}

}
