/*
 * Moves the map's camera after the local player, or sets it to show the whole world. The player is
 * looked for at the start and again when one with the session's user id is added, because either
 * may come first. OnLate then copies his position while following is on; SetMode switches
 * following and the size of the view.
 */
#include "hud/minimap/MinimapCamera.h"

#include "foundation/services/ServiceLocator.h"
#include "session/connection/UserSession.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;
using Utils::ServiceLocator;

void MinimapCamera::OnStarted() {
    _playerService = ServiceLocator::Get<Player::PlayerService>();
    _connectionController = ServiceLocator::Get<Connection::ConnectionController>();
    FindTarget();
    _playerService->PlayerAdded().Subscribe(this, &MinimapCamera::OnPlayerAdded);
}

void MinimapCamera::OnPlayerAdded(const Player::PlayerService::PlayerRef& player) {
    const auto session = _connectionController->Session();
    if (session && session->UserId == player->Id())
        FindTarget();
}

void MinimapCamera::FindTarget() {
    const auto session = _connectionController->Session();
    const auto player = session ? _playerService->TryGet(session->UserId) : nullptr;
    // The cast of a null pointer gives null, so a missing session or player also ends here.
    if (!dynamic_cast<Player::LocalPlayerController*>(player.Get()))
        return;
    _target = player->Root()->Transform();
    _following = true;
}

void MinimapCamera::OnLate() {
    // SetMode can turn following on before a player is found, so the target is tested as well.
    if (!_following || !_target)
        return;
    const Vector3 position = _target->Position();
    Engine::Transform& own = _camera->Transform();
    // Only x and z follow the player; the camera keeps its own height.
    own.SetPosition({position.x, own.Position().y, position.z});
}

void MinimapCamera::SetMode(MinimapMode mode) {
    _mode = mode;
    switch (mode) {
    case MinimapMode::Minimap:
        _following = true;
        _camera->SetOrthographicSize(MINIMAP_CAMERA_ORTHOGRAPHIC_SIZE);
        return;
    case MinimapMode::FitWorld:
        _following = false;
        _camera->Transform().SetPosition({0, _camera->Transform().Position().y, 0});
        _camera->SetOrthographicSize(FIT_WORLD_CAMERA_ORTHOGRAPHIC_SIZE);
        return;
    }
    throw ArgumentOutOfRangeError("value", Format("There is no mode {0} of the map's camera.", mode));
}

}
