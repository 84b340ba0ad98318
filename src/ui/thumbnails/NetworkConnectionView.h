#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

// Shows whether the device can reach the internet. This is checked once a second.
class NetworkConnectionView final : public Engine::Component {
public:
    static constexpr float SAMPLING_PERIOD = 1;

    // Shown while the internet can be reached; may be none.
    Engine::Handle<Engine::SceneNode> _networkAvailableView;
    // Shown while the internet cannot be reached; may be none.
    Engine::Handle<Engine::SceneNode> _networkUnavailableView;

    void OnStarted() override { StartRoutine(Sample()); }

private:
    Engine::Routine Sample();
};

}
