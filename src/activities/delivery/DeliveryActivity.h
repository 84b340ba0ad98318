#pragma once

#include "activities/delivery/DeliverySpot.h"
#include "activities/delivery/DeliveryStart.h"
#include "activities/delivery/GatheringSpot.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// A quest giver, who sends the player on rounds of deliveries. A round is drawn each time the player asks.
// The server doesn't know of rounds: each player has his own. DeliveryMinigameService connects the current
// round to the HUD.
class DeliveryActivity final : public Engine::Component {
public:
    enum class State : int { NotRunning, Running };

    std::vector<Engine::Handle<DeliveryActivityConfig>> _availableDeliveries;
    // The spots of all rounds.
    std::vector<Engine::Handle<DeliverySpot>> _spots;
    std::vector<Engine::Handle<GatheringSpot>> _gathering;
    Engine::Handle<DeliveryStart> _start;
    // Has an authored id. This component registers it.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _questGiverEntity;

    // --- The round ---

    State CurrentState() const { return _currentState; }

    // The round that was begun last, or none.
    const Engine::Handle<DeliveryActivityConfig>& CurrentActivity() const { return _currentActivity; }

    // The number of rounds that have begun, which tells one round from the next.
    int RoundsSoFar() const { return _roundsSoFar; }

    // In seconds; below 0 once the time of a timed round has run out.
    int RemainingTime() const;

    // The buildings of this round's deliveries, in order.
    const std::vector<BuildingType>& Deliveries() const { return _deliveries; }

    // Whether all deliveries have been made. The round then runs until the HUD has shown it, and can only be
    // completed.
    bool IsFulfilled() const;

    // Ends the current round as completed or as given up. Does nothing unless `complete` equals
    // IsFulfilled().
    void LeaveMinigame(bool complete);

    // Raised each second of a timed round with the remaining time in seconds.
    Engine::EventPort<void(int)>& TimerUpdate() { return _timerUpdate; }

    // Raised with the number of deliveries so far, and the latest building.
    Engine::EventPort<void(int, BuildingType)>& DeliveryUpdate() { return _deliveryUpdate; }

    void OnCreated() override;

    void OnStarted() override { RegisterQuestGiver().Forget(); }

    void OnFrame() override;
    void OnDestroyed() override;

private:
    using Quest = Engine::Handle<DeliveryActivityConfig>;

    Engine::Task<> RegisterQuestGiver();

    // Draws a round and asks the player whether to start it. During a round, hands him its item once more.
    void OnAsked();
    void ShowRules();
    void StartQuest(const Quest& quest);
    void HandOverItem() const;
    // Lets the player ask for the item while he has lost it.
    void UpdateStart();
    void DrawSpot();
    void OnDelivery(const DeliverySpot::Player& player, DeliverySpot& spot);

    State _currentState = State::NotRunning;
    int _roundsSoFar = 0;
    Quest _currentActivity;
    std::vector<BuildingType> _deliveries;
    // Whether the player held something in the latest frame of the round.
    bool _wasCarrying = false;
    // Index of the spot that was drawn last, or -1.
    int _currentSpot = -1;
    // Seconds until the next TimerUpdate. Carries over from one round to the next.
    float _nextUpdate = 1;
    // Clock::RealTime() when the round began.
    double _timer = 0;
    Engine::Event<void(int)> _timerUpdate;
    Engine::Event<void(int, BuildingType)> _deliveryUpdate;
};

}
