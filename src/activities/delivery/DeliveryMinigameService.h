#pragma once

#include "activities/delivery/DeliveryActivity.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Connects the player's current round of deliveries to the HUD. A service.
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

    // Replaces the former controller.
    void RegisterMinigameController(DeliveryActivity& controller);

    // Does nothing if another controller has replaced this one.
    void UnregisterMinigameController(DeliveryActivity& controller);

    // Raised with the building of each delivery.
    Engine::EventPort<void(BuildingType)>& DeliveryDone() { return _deliveryDone; }

    // --- The end of a round ---

    // Raised when all deliveries have been made, so that the HUD can celebrate.
    Engine::EventPort<void()>& EndMinigame() { return _endMinigame; }

    void StartEndingFlow() { _endMinigame.Raise(); }

    // Completes the round. The HUD calls it when the celebration has ended.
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
