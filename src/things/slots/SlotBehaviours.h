#pragma once

#include "player/players/LocalPlayerController.h"
#include "things/slots/SlotController.h"

// Components that act while the SlotController on the same object is occupied.
namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// Hides the occupant's nameplate, his body, or both.
class SlotCharacterViewModifier final : public Engine::Component {
public:
    bool _hideNameplate = false;
    bool _hideRenderer = false;

    void OnStarted() override;

    // Shows the occupant again.
    void OnDestroyed() override { _seatChanged.TrySetResult(); }

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
    // A player may be announced only after he has taken the seat.
    void OnPlayerAdded(const Engine::Ref<Player::APlayerController>& player);
    static Engine::Task<> HideNameplate(Engine::Ref<Player::APlayerController> player, Engine::Task<> until);
    static Engine::Task<> HideRenderer(Engine::Ref<Player::APlayerController> player, Engine::Task<> until);

    // Completed at each change of the occupant.
    Engine::TaskSource<> _seatChanged;
};

// Puts an item into the local player's hand while he sits on the seat.
class SlotHoldableBehaviour final : public Engine::Component {
public:
    int _itemToHold = 0;
    // Whether the player may take another item meanwhile.
    bool _overridable = false;
    bool _destroyOnLeaveSlot = false;

    void OnStarted() override;

    void OnDestroyed() override { TakeItemBack(); }

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
    void TakeItemBack();

    // The local player while he sits here, or none.
    Engine::Handle<Player::LocalPlayerController> _player;
    // The number of the request with which he got the item.
    int _request = 0;
};

// Activates and deactivates objects with the occupant. They keep their authored state until a player first
// sits down.
class SlotToggleVisibilityBehaviour final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::SceneNode>> _turnOnWhenOccupied;
    std::vector<Engine::Handle<Engine::SceneNode>> _turnOffWhenOccupied;

    void OnStarted() override;

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
};

}
