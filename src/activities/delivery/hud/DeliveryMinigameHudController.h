#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Tween.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Plays the celebration of a fulfilled round, and then completes the round.
class DeliveryMinigameHudController final : public Engine::Component {
public:
    // Plays when its object is activated.
    Engine::Handle<Engine::Tween> _finishAnimation;
    Engine::Handle<Engine::CanvasGroup> _finishCanvasGroup;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void Celebrate() { _finishAnimation->Node().SetActive(true); }

    void OnCelebrated();
};

}
