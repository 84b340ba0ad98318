#include "flow/scenes/ArrivalCover.h"

#include "avatar/view/FirstClothes.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::Loading {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// The object of the local player for whom the world was last uncovered.
struct Arrival {
    Handle<SceneNode> Player;
};

Handle<SceneNode> LocalPlayer() {
    const auto players = ServiceLocator::TryGet<Player::PlayerService>();
    return players && players->TryGetLocalPlayer() ? players->TryGetLocalPlayer()->Root() : nullptr;
}

bool IsPlayerDressed() {
    const Handle<SceneNode> player = LocalPlayer();
    const auto clothes = player ? player->Get<Avatar::FirstClothes>() : nullptr;
    return clothes && clothes->AreOn();
}

}

bool ArrivalCover::HasPlayerArrived() {
    const Handle<SceneNode> player = LocalPlayer();
    return player && player == Part<Arrival>().Player;
}

Routine ArrivalCover::Lift() {
    const auto connections = ServiceLocator::TryGet<Connection::ConnectionController>();
    if (!connections || !connections->Connection() || HasPlayerArrived()) {
        Node().SetActive(false);
        co_return;
    }
    co_await WaitUntil([connections, end = Clock::RealTime() + CoverTimeout] {
        return IsPlayerDressed() || !connections->Connection() || Clock::RealTime() >= end;
    });
    Part<Arrival>().Player = LocalPlayer();
    if (connections->Connection())
        Configuration::GlobalAudios::PlayGoodNews();
    _fade->Play();
    co_await WaitWhile([fade = _fade] { return fade->IsPlaying(); });
    Node().SetActive(false);
}

}
