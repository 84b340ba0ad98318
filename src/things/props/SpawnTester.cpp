#include "things/props/SpawnTester.h"

#include "engine/input/Input.h"
#include "engine/values/Random.h"
#include "player/cameras/CameraService.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary {

using namespace Engine;
using Gameplay::Utils::ServiceLocator;

bool SpawnTester::Key::HasGoneDown() {
    const bool wasHeld = std::exchange(IsHeld, Part<Input>().At(Path).IsPressed());
    return IsHeld && !wasHeld;
}

void SpawnTester::OnFrame() {
    if (_teleport.HasGoneDown()) {
        const Handle<Engine::Transform>& place = Random::Shared().Pick(spawnPoint);
        ServiceLocator::Get<Gameplay::Player::PlayerService>()
            ->GetLocalPlayer()
            ->TeleportTo(place->Position(), place->Rotation())
            .Forget();
    }
    if (_recenter.HasGoneDown())
        ServiceLocator::Get<Gameplay::CameraSystem::CameraService>()->ForceRecenter();
}

}
