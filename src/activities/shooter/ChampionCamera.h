#pragma once

#include "engine/cameras/DollyCart.h"
#include "engine/cameras/VirtualCamera.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Celebrates a new champion with a short camera ride along the high-score boards. The component is on the
// camera's own object, which is inactive until then.
class ChampionCamera final : public Engine::Component {
public:
    Engine::Handle<Engine::VirtualCamera> _zoomCamera;
    Engine::Handle<Engine::DollyCart> _zoomCart;

    // Plays the ride without the player's controls on the HUD. They return however the ride ends.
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
