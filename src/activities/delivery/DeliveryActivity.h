#pragma once

#include "activities/delivery/DeliverySpot.h"
#include "activities/delivery/DeliveryStart.h"
#include "activities/delivery/GatheringSpot.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// A quest giver, who sends the player on rounds of deliveries. Which one it is, is drawn each time somebody
// asks. The server knows nothing of it: every player has his own. DeliveryMinigameService shows it on the
// HUD.
class DeliveryActivity final : public Engine::Component {
public:
    enum class State : int { NotRunning, Running };

    std::vector<Engine::Handle<DeliveryActivityConfig>> _availableDeliveries;
    // All that the rounds can lead to.
    std::vector<Engine::Handle<DeliverySpot>> _spots;
    std::vector<Engine::Handle<GatheringSpot>> _gathering;
    Engine::Handle<DeliveryStart> _start;
    // With an id that was written down; this registers it.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _questGiverEntity;

    // --- The round ---

    State CurrentState() const { return _currentState; }

    // The round that was drawn last, or none.
    const Engine::Handle<DeliveryActivityConfig>& CurrentActivity() const { return _currentActivity; }

    // How many rounds have begun, so that somebody can tell one from the next.
    int RoundsSoFar() const { return _roundsSoFar; }

    // In seconds; below 0 once the time of a timed round has run out.
    int RemainingTime() const;

    // Where the player has delivered something in this round, in order.
    const std::vector<BuildingType>& Deliveries() const { return _deliveries; }

    // Whether the last delivery has been made. The round then runs until the player has been told so, and can
    // only be completed.
    bool IsFulfilled() const;

    // Ends the round that runs. Does nothing if it can't end like this.
    void LeaveMinigame(bool complete);

    // The remaining time of a timed round, each second.
    Engine::EventPort<void(int)>& TimerUpdate() { return _timerUpdate; }

    // How many deliveries have been made, and where the latest one was.
    Engine::EventPort<void(int, BuildingType)>& DeliveryUpdate() { return _deliveryUpdate; }

    void OnCreated() override;

    void OnStarted() override { MarkQuestGiver().Forget(); }

    void OnFrame() override;
    void OnDestroyed() override;

private:
    using Quest = Engine::Handle<DeliveryActivityConfig>;

    Engine::Task<> MarkQuestGiver();

    // Draws a round and lets the player choose.
    void ShowRules();
    void StartQuest(const Quest& quest);
    void DrawSpot();
    void OnDelivery(const DeliverySpot::Player& player, DeliverySpot& spot);

    State _currentState = State::NotRunning;
    int _roundsSoFar = 0;
    Quest _currentActivity;
    std::vector<BuildingType> _deliveries;
    // The spot that was drawn last; -1 for none.
    int _currentSpot = -1;
    // In seconds; also from one round to the next.
    float _nextUpdate = 1;
    // Since the application started, when a timed round began.
    double _timer = 0;
    Engine::Event<void(int)> _timerUpdate;
    Engine::Event<void(int, BuildingType)> _deliveryUpdate;
};

}
