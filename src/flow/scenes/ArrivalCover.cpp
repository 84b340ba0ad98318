#include "flow/scenes/ArrivalCover.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::Loading {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

using PlayerHandle = Handle<Player::LocalPlayerController>;

// The local player for whom the world was last uncovered.
struct Arrival {
    PlayerHandle Player;
};

PlayerHandle LocalPlayer() {
    const auto players = ServiceLocator::TryGet<Player::PlayerService>();
    return players ? PlayerHandle(players->TryGetLocalPlayer()) : nullptr;
}

// The HUD may appear just when the player leaves for another room. Nobody arrives before that is loaded.
bool IsRoomChanging() {
    const auto entities = ServiceLocator::TryGet<Entities::EntitySystem>();
    return entities && entities->Dispatcher().IsPaused();
}

bool IsPlayerDressed() {
    const PlayerHandle player = LocalPlayer();
    return player && player->CharacterView()->IsDressed();
}

}

bool ArrivalCover::HasPlayerArrived() {
    const PlayerHandle player = LocalPlayer();
    return player && player == Part<Arrival>().Player;
}

Routine ArrivalCover::Lift() {
    const auto connections = ServiceLocator::TryGet<Connection::ConnectionController>();
    if (!connections || !connections->Connection() || HasPlayerArrived()) {
        Node().SetActive(false);
        co_return;
    }
    co_await WaitUntil([connections, end = Clock::RealTime() + CoverTimeout] {
        return IsPlayerDressed() || IsRoomChanging() || !connections->Connection() ||
               Clock::RealTime() >= end;
    });
    if (IsRoomChanging())
        co_return; // The loading screen comes next.
    Part<Arrival>().Player = LocalPlayer();
    if (connections->Connection())
        Configuration::GlobalAudios::PlayGoodNews();
    _fade->Play();
    co_await WaitWhile([fade = _fade] { return fade->IsPlaying(); });
    Node().SetActive(false);
}

}
