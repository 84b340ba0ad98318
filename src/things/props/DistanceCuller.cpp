#include "things/props/DistanceCuller.h"

#include "foundation/settings/QualitySettingsPrefs.h"

namespace Quenlow::Zimbary {

using Gameplay::Utils::PrefsHandlers::QualitySettingsPrefs;

void DistanceCuller::OnStarted() {
    QualitySettingsPrefs::HighQualitySettingsChanged().Subscribe(this, &DistanceCuller::Apply);
    Apply(QualitySettingsPrefs::HighQuality());
}

void DistanceCuller::Apply(bool highQuality) {
    std::array<float, 32> distances{};
    if (!highQuality)
        distances[Layer] = _distance;
    const auto camera = Get<Engine::Camera>();
    camera->SetSphericalLayerDistances(!highQuality);
    camera->SetLayerDistances(distances);
}

}
