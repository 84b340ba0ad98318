#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Tween.h"
#include "ui/transitions/TransitionService.h"

namespace Quenlow::Zimbary::Gameplay::Transitions {

// Covers the whole screen when the transition service requests it. Otherwise its object is inactive.
class TransitionEffect final : public Engine::Component {
public:
    // The animation that covers the screen.
    Engine::Handle<Engine::Tween> _startAnimation;
    // The animation that uncovers the screen.
    Engine::Handle<Engine::Tween> _endAnimation;

    void OnStarted() override;
    void OnDestroyed() override;

private:
    using Sources = std::vector<Engine::TaskSource<>>;

    void OnTransitionRequested(const Engine::TaskSource<>& fadeOut, const Engine::TaskSource<>& fadeIn);
    void OnCovered();
    void OnUncovered();
    static void Complete(Sources& sources);

    // The sources of unfinished requests. A new request may come while the screen is still covered.
    Sources _fadeOuts;
    Sources _fadeIns;
};

}
