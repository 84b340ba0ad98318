#pragma once

#include "activities/delivery/DeliveryActivity.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Links the round of deliveries that the player is on to what the HUD shows of it. A service.
class DeliveryMinigameService final : public Engine::Counted {
public:
    explicit DeliveryMinigameService(Engine::Handle<ToastSystem::ToastViewConfig> leaveDeliveryToastConfig)
        : _leaveDeliveryToastConfig(std::move(leaveDeliveryToastConfig)) {}

    // The room's quest giver, or none.
    const Engine::Handle<DeliveryActivity>& Controller() const { return _controller; }

    // Whether the player is on a round.
    bool IsRunning() const {
        return _controller && _controller->CurrentState() == DeliveryActivity::State::Running;
    }

    // The latest one counts.
    void RegisterMinigameController(DeliveryActivity& controller);

    // Does nothing if another one has taken its place.
    void UnregisterMinigameController(DeliveryActivity& controller);

    // Something was delivered there.
    Engine::EventPort<void(BuildingType)>& DeliveryDone() { return _deliveryDone; }

    // --- The end of a round ---

    // Everything has been delivered: the HUD celebrates.
    Engine::EventPort<void()>& EndMinigame() { return _endMinigame; }

    void StartEndingFlow() { _endMinigame.Raise(); }

    // The player has seen it.
    void FinishAnimationEnded();

    // Asks the player whether to give up, unless everything has been delivered.
    void LeaveMinigame();

private:
    void OnDelivery(int, BuildingType building) { _deliveryDone.Raise(building); }

    const Engine::Handle<ToastSystem::ToastViewConfig> _leaveDeliveryToastConfig;
    Engine::Handle<DeliveryActivity> _controller;
    Engine::Event<void(BuildingType)> _deliveryDone;
    Engine::Event<void()> _endMinigame;
};

}
