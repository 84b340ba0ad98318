#pragma once

#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

class DeliveryActivity;
enum class BuildingType : int;

// Shows how many deliveries the player has made.
class DeliveryScore final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;
    // Plays when it is activated, and deactivates itself.
    Engine::Handle<Engine::SceneNode> _counterUpAnimation;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show(int score) const;

    void OnDelivery(int score, BuildingType) { Show(score); }

    Engine::Handle<DeliveryActivity> _activity;
};

}
