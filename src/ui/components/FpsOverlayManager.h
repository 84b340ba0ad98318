#pragma once

#include "engine/scene/Component.h"

namespace Zimbary {

// Holds the overlay that shows the frames per second, and switches it on and off. The first one to start is
// the one that counts.
class FpsOverlayManager final : public Engine::Component {
public:
    Engine::Handle<Engine::SceneNode> _fpsOverlay;

    // None, if there is none.
    static Engine::Handle<FpsOverlayManager> Instance();

    void ToogleVisibility();

    void OnStarted() override;
    void OnDestroyed() override;
};

}
