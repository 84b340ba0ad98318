#pragma once

#include "engine/cameras/DollyCart.h"
#include "engine/cameras/VirtualCamera.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Celebrates a new champion: a short ride along the boards. It sits on the camera's own object, which is off
// until then.
class ChampionCamera final : public Engine::Component {
public:
    Engine::Handle<Engine::VirtualCamera> _zoomCamera;
    Engine::Handle<Engine::DollyCart> _zoomCart;

    // Hides the HUD meanwhile. However it ends, the HUD comes back.
    void PlayZoomRoutine();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Engine::Routine Zoom();

    bool _isPlaying = false;
};

}
