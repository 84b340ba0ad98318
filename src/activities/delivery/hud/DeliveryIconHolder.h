#pragma once

#include "activities/delivery/hud/DeliveryIcon.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Room for the picture of one building, which can be ticked off.
class DeliveryIconHolder final : public Engine::Component {
public:
    // One for each building.
    std::vector<Engine::Handle<DeliveryIcon>> _icons;
    // Plays when it is switched on. May be none.
    Engine::Handle<Engine::SceneNode> _doneAnimation;
    // What the animation leaves. May be none.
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
