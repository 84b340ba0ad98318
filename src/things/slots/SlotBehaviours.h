#pragma once

#include "player/players/APlayerController.h"
#include "things/slots/SlotController.h"

// What happens while the seat beside them is taken.
namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// Hides who sits there: his name, his body, or both.
class SlotCharacterViewModifier final : public Engine::Component {
public:
    bool _hideNameplate = false;
    bool _hideRenderer = false;

    void OnStarted() override;

    // Shows him again.
    void OnDestroyed() override { _seatChanged.TrySetResult(); }

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
    // Somebody may have sat there before this client heard of him.
    void OnPlayerAdded(const Engine::Ref<Player::APlayerController>& player);
    static Engine::Task<> HideNameplate(Engine::Ref<Player::APlayerController> player, Engine::Task<> until);
    static Engine::Task<> HideRenderer(Engine::Ref<Player::APlayerController> player, Engine::Task<> until);

    // Ends with each change of the occupant.
    Engine::TaskSource<> _seatChanged;
};

// Gives the local player a thing to hold while he sits there.
class SlotHoldableBehaviour final : public Engine::Component {
public:
    int _itemToHold = 0;
    // Whether he may take something else meanwhile.
    bool _overridable = false;
    bool _destroyOnLeaveSlot = false;

    void OnStarted() override;

    void OnDestroyed() override { _seatChanged.TrySetCancelled(); }

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
    Engine::Task<> HoldItemIfApplicable(EntityId occupant, Engine::Task<> seatChanged);

    Engine::TaskSource<> _seatChanged;
};

// Switches objects on and off. They keep their authored state until somebody sits down.
class SlotToggleVisibilityBehaviour final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::SceneNode>> _turnOnWhenOccupied;
    std::vector<Engine::Handle<Engine::SceneNode>> _turnOffWhenOccupied;

    void OnStarted() override;

private:
    void OnOccupantChanged(const SlotController::OptionalId& occupant);
};

}
