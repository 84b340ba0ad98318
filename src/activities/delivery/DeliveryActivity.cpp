/*
 * Runs a player's delivery round on his own client, from the question to the reward or the time
 * limit. A click on the start button leads through ShowRules to StartQuest, which turns on the
 * spots and the HUD. Each visit to a spot then arrives in OnDelivery, while OnFrame watches the
 * hand and the clock. Most methods depend on _currentState, and IsFulfilled() marks the phase in
 * which the round still runs but only waits for the HUD. LeaveMinigame resets what the next round
 * needs.
 */
#include "activities/delivery/DeliveryActivity.h"

#include "activities/delivery/DeliveryMinigameService.h"
#include "activities/delivery/hud/DeliveryStartPopup.h"
#include "engine/core/Clock.h"
#include "engine/values/Random.h"
#include "player/hud/HUDService.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "ui/popups/Question.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/toasts/ToastService.h"
#include "world/analytics/DeliveryEvents.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using namespace Engine;
using namespace Analytics::GameAnalyticsEvent;
using Localization::LocalizationKey;
using Minimap::MapService;
using Utils::ServiceLocator;

void DeliveryActivity::OnCreated() {
    _start->PlayerClickedButton().Subscribe(this, &DeliveryActivity::OnAsked);
    for (const Handle<DeliverySpot>& spot : _spots)
        spot->PlayerMadeTheDelivery().Subscribe(this, &DeliveryActivity::OnDelivery);
    ServiceLocator::Get<DeliveryMinigameService>()->RegisterMinigameController(*this);
}

Task<> DeliveryActivity::RegisterQuestGiver() {
    const Entities::EntityId id = _questGiverEntity->Id();
    co_await _questGiverEntity->Register(id);
    // The room may have gone during the wait. An icon added now would stay on the map, since
    // OnDestroyed has already removed the quest giver's.
    if (!IsDestroyed())
        ServiceLocator::Get<MapService>()->RegisterForMinimap(MapService::IconType::QUEST_GIVER, id);
}

void DeliveryActivity::OnDestroyed() {
    if (const auto map = ServiceLocator::TryGet<MapService>(); map && _questGiverEntity)
        map->UnregisterForMinimap(MapService::IconType::QUEST_GIVER, _questGiverEntity->Id());
    if (const auto service = ServiceLocator::TryGet<DeliveryMinigameService>())
        service->UnregisterMinigameController(*this);
    if (_currentState != State::Running)
        return;
    // The round ends with the room.
    if (const auto hud = ServiceLocator::TryGet<HUD::HUDService>())
        hud->HideDeliveryMinigame();
}

// --- The rules ---

void DeliveryActivity::OnAsked() {
    // A fulfilled round that still runs fits neither case, so the click does nothing then.
    if (_currentState == State::NotRunning)
        ShowRules();
    else if (!IsFulfilled())
        HandOverItem();
}

void DeliveryActivity::ShowRules() {
    // Drawn before the question is asked and captured by the answer, so the round that starts is
    // the one whose text was shown. After a refusal, the next click draws again.
    const Quest quest = Random::Shared().Pick(_availableDeliveries);
    const auto question = Make<UI::Question>();
    const DeliveryStartPopup::Args args{quest->TitleText.Localize(), quest->BodyText.Localize(),
        {LocalizationKey("DeliveryStartButton", "Start").Localize(),
            question->Answer({this, [this, quest] { StartQuest(quest); }})},
        {LocalizationKey("DeliveryCancelButton", "Cancel").Localize(), question->Answer()}, quest->Locations};
    question->Show(ServiceLocator::Get<Main::ScreenRegistry>()->GetPopupConfig("DeliveryStartPopup"), args,
        ScreenFlow::WhenBusy::Drop);
}

// --- The round ---

void DeliveryActivity::StartQuest(const Quest& quest) {
    // The answer can come long after the question, so the conditions are checked again here.
    if (IsDestroyed() || _currentState == State::Running ||
        !ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer())
        return;
    _currentActivity = quest;
    // DeliveryMinigameService compares this number to keep an old question about leaving from
    // ending a newer round.
    ++_roundsSoFar;
    // Goes with the hidden start object: UpdateStart acts only on a change, so a player who begins
    // with empty hands doesn't get the button back until he has held something and lost it, or
    // comes to a spot without an item.
    _wasCarrying = false;
    _start->Node().SetActive(false);
    if (quest->NoGatheringSpot) {
        HandOverItem();
    } else {
        for (const Handle<GatheringSpot>& spot : _gathering)
            spot->TurnSpotOn();
    }
    if (quest->ShouldShowAllSpotAtOnce && !quest->Locations.empty()) {
        for (const Handle<DeliverySpot>& spot : _spots) {
            if (std::ranges::find(quest->Locations, spot->Building()) != quest->Locations.end())
                spot->TurnSpotOn();
        }
    } else {
        DrawSpot();
    }
    _timer = Clock::RealTime();
    // Set before the HUD is shown, so that DeliveryMinigameService::IsRunning() is already true
    // for it. Until this line, OnDelivery ignores the spots that were just turned on.
    _currentState = State::Running;
    ServiceLocator::Get<HUD::HUDService>()->ShowDeliveryMinigame();
    Make<DeliveryActivityStartEvent>(quest->Id)->Send();
}

void DeliveryActivity::HandOverItem() const {
    ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
        _currentActivity->ItemsToDeliver.Item->Id(), HoldablesEvent::HoldableOriginType::HoldableSource,
        true);
}

void DeliveryActivity::UpdateStart() {
    const auto player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    const bool isCarrying = player && player->HoldableInHand();
    // Touches the start object only in the frame in which the hand is filled or emptied. Without
    // this, it would undo OnDelivery's SetActive(true) in the next frame.
    if (std::exchange(_wasCarrying, isCarrying) != isCarrying)
        _start->Node().SetActive(!isCarrying);
}

void DeliveryActivity::DrawSpot() {
    // There is no former spot in the first draw of a round, where _currentSpot is -1.
    if (_currentSpot >= 0)
        _spots[static_cast<std::size_t>(_currentSpot)]->TurnSpotOff();
    const auto count = static_cast<int>(_spots.size());
    int next = Random::Shared().Range(0, count);
    // Never the same spot twice in a row, unless there is no other.
    if (next == _currentSpot)
        next = (next + 1) % count;
    _currentSpot = next;
    _spots[static_cast<std::size_t>(next)]->TurnSpotOn();
}

bool DeliveryActivity::IsFulfilled() const {
    return _currentState == State::Running &&
           static_cast<int>(_deliveries.size()) >= _currentActivity->NumberOfDeliveries;
}

void DeliveryActivity::OnDelivery(const DeliverySpot::Player& player, DeliverySpot& spot) {
    if (_currentState != State::Running || IsFulfilled())
        return;
    if (!player->HoldableInHand()) {
        // He may never have got the item.
        _start->Node().SetActive(true);
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            {"ToastNothingToDeliver",
                "Your hands are empty. Fetch your delivery from the postwoman's cart!"});
        return;
    }
    // Comes before the event and the check, since both count this delivery. The item stays in the
    // hand and serves for the next delivery; LeaveMinigame removes it.
    _deliveries.push_back(spot.Building());
    _deliveryUpdate.Raise(static_cast<int>(_deliveries.size()), spot.Building());
    // The round keeps running here. It ends when the HUD calls FinishAnimationEnded, which leads
    // to LeaveMinigame(true); the last spot stays on until then.
    if (IsFulfilled())
        ServiceLocator::Get<DeliveryMinigameService>()->StartEndingFlow();
    else if (_currentActivity->ShouldShowAllSpotAtOnce)
        spot.TurnSpotOff();
    else
        DrawSpot();
}

int DeliveryActivity::RemainingTime() const {
    // Both clock values are cut to whole seconds. With 60 seconds from 100.9, the result at 160.2
    // is 60 + 100 - 160 = 0, and it falls to -1 at 161.0.
    return _currentActivity->TimeToDeliver + static_cast<int>(_timer) - static_cast<int>(Clock::RealTime());
}

void DeliveryActivity::OnFrame() {
    // Once all is delivered the time limit no longer applies, so a round can't be lost during the
    // celebration.
    if (_currentState != State::Running || IsFulfilled())
        return;
    UpdateStart();
    if (_currentActivity->Type != DeliveryType::Timed)
        return;
    if (RemainingTime() < 0) {
        LeaveMinigame(false);
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            {"ToastDeliveryTooLate", "Time's up! You can try again at the postwoman's cart."});
    }
    if (_nextUpdate <= 0) {
        _timerUpdate.Raise(RemainingTime());
        _nextUpdate = 1;
    } else {
        // Only paces the event. The value raised comes from the clock, so uneven frames don't add
        // up to an error in it.
        _nextUpdate -= Clock::FrameDuration();
    }
}

void DeliveryActivity::LeaveMinigame(bool complete) {
    if (_currentState != State::Running || complete != IsFulfilled())
        return;
    // Must be sent before _deliveries is cleared, as it reports their number.
    Make<DeliveryActivityFinishEvent>(_currentActivity->Id, complete, static_cast<int>(_deliveries.size()))
        ->Send();
    _currentState = State::NotRunning;
    // Lets the first draw of the next round pick any spot.
    _currentSpot = -1;
    _deliveries.clear();
    for (const Handle<GatheringSpot>& spot : _gathering)
        spot->TurnSpotOff();
    for (const Handle<DeliverySpot>& spot : _spots)
        spot->TurnSpotOff();
    _start->Node().SetActive(true);
    const auto player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (player && player->HoldableInHand())
        player->DestroyHoldable(false);
    ServiceLocator::Get<HUD::HUDService>()->HideDeliveryMinigame();
}

}
