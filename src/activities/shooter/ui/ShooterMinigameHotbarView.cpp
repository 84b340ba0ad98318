#include "activities/shooter/ui/ShooterMinigameHotbarView.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

using namespace Engine;

void ShooterMinigameHotbarView::OnCreated() {
    for (const QuickAccessItemData& data : ShooterHotbarModel::ItemsWith(_shooterItemTags)) {
        auto& cell = Copy(*_itemTemplate, _root);
        cell.InitView(data);
        cell.CellClicked().Subscribe(this, &ShooterMinigameHotbarView::OnCellClicked);
        _cells.emplace_back(cell);
    }
}

void ShooterMinigameHotbarView::OnEnabled() {
    Refresh();
    _player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (!_player)
        return;
    _player->Holdable()->WeaponChanged().Subscribe(this, &ShooterMinigameHotbarView::OnWeaponChanged);
    _player->PlayerPowerUpModule()->CurrentPowerUpChanged().Subscribe(
        this, &ShooterMinigameHotbarView::OnPowerUpChanged);
}

void ShooterMinigameHotbarView::OnDisabled() {
    if (!_player)
        return;
    _player->Holdable()->WeaponChanged().Unsubscribe(this, &ShooterMinigameHotbarView::OnWeaponChanged);
    _player->PlayerPowerUpModule()->CurrentPowerUpChanged().Unsubscribe(
        this, &ShooterMinigameHotbarView::OnPowerUpChanged);
}

void ShooterMinigameHotbarView::Refresh() {
    for (const Handle<QuickAccessItemView>& cell : _cells) {
        // The order matters: a button loses its selection when it is activated.
        cell->Node().SetActive(ShooterHotbarModel::IsAvailable(cell->Data()));
        cell->SetSelected(ShooterHotbarModel::IsInUse(cell->Data()));
    }
}

void ShooterMinigameHotbarView::OnCellClicked(QuickAccessItemView& clicked) {
    ShooterHotbarModel::Use(clicked.Data());
    for (const Handle<QuickAccessItemView>& cell : _cells) {
        if (cell->Data().Type == clicked.Data().Type)
            cell->SetSelected(cell == &clicked);
    }
}

}
