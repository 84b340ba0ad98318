#pragma once

#include "activities/delivery/hud/DeliveryIcon.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Shows the icon of one building, which can be marked as done.
class DeliveryIconHolder final : public Engine::Component {
public:
    // One icon for each building.
    std::vector<Engine::Handle<DeliveryIcon>> _icons;
    // Plays when it is activated. May be none.
    Engine::Handle<Engine::SceneNode> _doneAnimation;
    // The mark that stays after the animation. May be none.
    Engine::Handle<Engine::SceneNode> _doneImage;

    // The building that is shown, or was shown last.
    BuildingType CurrentIcon() const { return _currentIcon; }

    void TurnIconFromTypeOn(BuildingType type);
    void TurnOffAllIcons();
    void DeliveryDone();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    BuildingType _currentIcon{};
};

}
