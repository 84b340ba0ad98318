#pragma once

#include "engine/scene/Component.h"

namespace Zimbary {

// Shows and hides the overlay with the frames per second. The first instance that starts is the registered
// one.
class FpsOverlayManager final : public Engine::Component {
public:
    Engine::Handle<Engine::SceneNode> _fpsOverlay;

    // The registered instance, or none.
    static Engine::Handle<FpsOverlayManager> Instance();

    void ToogleVisibility();

    void OnStarted() override;
    void OnDestroyed() override;
};

}
