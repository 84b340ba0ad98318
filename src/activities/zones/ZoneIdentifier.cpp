#include "activities/zones/ZoneIdentifier.h"

#include "activities/jobs/ExitZoneActivityBehavior.h"
#include "activities/zones/CurrentRound.h"
#include "engine/core/Clock.h"
#include "player/players/PlayerService.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"
#include "world/analytics/DarkZoneEvent.h"

namespace Quenlow::Zimbary::Tools {

using namespace Engine;
using namespace Gameplay;
using ActivitySystem::ExitZoneActivityBehavior;
using Utils::ServiceLocator;

namespace {

// The name of the room in analytics events.
std::string NameOf(ZoneIdentifier::RoomType room) {
    return room == ZoneIdentifier::RoomType::NIGHT_CLUB ? "NightClub" : "Main";
}

bool IsPlayerSeated() {
    const auto player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    return player && player->Root() && player->Root()->Parent();
}

}

void ZoneIdentifier::OnStarted() {
    _connection = ServiceLocator::Get<Entities::EntitySystem>()->Connection();
    _roomChangeService = ServiceLocator::Get<RoomChange::RoomChangeService>();
}

void ZoneIdentifier::OnTriggerEntered(Collider& collider) {
    if (collider.Node().Tag() != "Player" || _triggered)
        return;
    // A round would be lost without a question. A hunter who backs away from sleepwalkers doesn't even see
    // where he goes.
    if (ActivitySystem::IsPlayerOnRound()) {
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            {"ToastRoundNotOver", "You can leave when your round is over!"});
        _secondsSinceRound = 0.0f;
        return;
    }
    TakeAway();
}

void ZoneIdentifier::OnTriggerLeft(Collider& collider) {
    if (collider.Node().Tag() == "Player")
        _secondsSinceRound.reset();
}

void ZoneIdentifier::OnFrame() {
    // Time for the champion's picture, and to step out.
    constexpr float Pause = 5;
    if (!_secondsSinceRound)
        return;
    const auto screens = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    // Only when he gets up does the trigger notice whether he has left it on a seat, as in his car.
    const bool isBusy =
        ActivitySystem::IsPlayerOnRound() || IsPlayerSeated() || screens->PopupStackCount() > 0 ||
        screens->CurrentScreenConfig() != ServiceLocator::Get<Main::ScreenRegistry>()->MainHud();
    *_secondsSinceRound = isBusy ? 0 : *_secondsSinceRound + Clock::FrameDuration();
    if (*_secondsSinceRound > Pause) {
        _secondsSinceRound.reset();
        TakeAway();
    }
}

void ZoneIdentifier::TakeAway() {
    _triggered = true;
    ServiceLocator::Get<Player::PlayerService>()->ChangeSpawnId(Entities::EntityId(_spawnId));
    ChangeZone().Forget();
}

Task<> ZoneIdentifier::ChangeZone() {
    return ExitZoneActivityBehavior::ExitWithConfirmation(
        {this, &ZoneIdentifier::ChangeRoom}, {this, [this] {
                                                  _triggered = false;
                                                  return CompletedTask();
                                              }});
}

Task<> ZoneIdentifier::ChangeRoom() {
    // The world stays for a moment after its connection has ended or another one has replaced it.
    const std::optional<int> current = ServiceLocator::Get<Entities::EntitySystem>()->Connection();
    if (!current || current != _connection)
        co_return;
    try {
        co_await _roomChangeService->ChangeRoom(_type);
    } catch (...) {
        _triggered = false;
        throw;
    }
    Make<Analytics::GameAnalyticsEvent::DarkZoneEvent>(NameOf(_type))->Send();
}

}
