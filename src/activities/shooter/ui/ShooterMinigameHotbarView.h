#pragma once

#include "activities/shooter/ui/QuickAccessItemView.h"
#include "player/players/LocalPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// A row of buttons with the weapons and outfits that the player may use. A tapped button is selected at once.
// What the player takes or puts on elsewhere is shown, too.
class ShooterMinigameHotbarView final : public Engine::Component {
public:
    // Copied for each item.
    Engine::Handle<QuickAccessItemView> _itemTemplate;
    // The parent of the buttons, with a layout.
    Engine::Handle<Engine::SceneNode> _root;
    TagSystem::TagArray _shooterItemTags;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    using WeaponRef = Holdables::HoldableContainerDelegate::WeaponRef;
    using PowerUpHandle = Engine::Handle<Player::PowerUp::PlayerPowerUp>;

    // Shows the buttons that the player may use, and selects those in use.
    void Refresh();

    void OnWeaponChanged(const WeaponRef&) { Refresh(); }

    void OnPowerUpChanged(const PowerUpHandle&) { Refresh(); }

    void OnCellClicked(QuickAccessItemView& cell);

    std::vector<Engine::Handle<QuickAccessItemView>> _cells;
    // The player whose weapon and power-up are observed while this component is enabled.
    Engine::Handle<Player::LocalPlayerController> _player;
};

}
