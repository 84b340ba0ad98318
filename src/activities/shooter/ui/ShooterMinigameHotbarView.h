#pragma once

#include "activities/shooter/ui/QuickAccessItemView.h"
#include "player/players/LocalPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// A row of buttons with the weapons and outfits that the player may use. A tap lights its button up at once;
// what he takes or puts on elsewhere shows as well.
class ShooterMinigameHotbarView final : public Engine::Component {
public:
    // Copied for each item.
    Engine::Handle<QuickAccessItemView> _itemTemplate;
    // Has a layout for them.
    Engine::Handle<Engine::SceneNode> _root;
    TagSystem::TagArray _shooterItemTags;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    using WeaponRef = Holdables::HoldableContainerDelegate::WeaponRef;
    using PowerUpHandle = Engine::Handle<Player::PowerUp::PlayerPowerUp>;

    // Shows what the player may use, and what he uses.
    void Refresh();

    void OnWeaponChanged(const WeaponRef&) { Refresh(); }

    void OnPowerUpChanged(const PowerUpHandle&) { Refresh(); }

    void OnCellClicked(QuickAccessItemView& cell);

    std::vector<Engine::Handle<QuickAccessItemView>> _cells;
    // The one whose hand and clothes are followed while this is on.
    Engine::Handle<Player::LocalPlayerController> _player;
};

}
