#pragma once

#include "boot/GameTest.h"
#include "engine/graphics/Camera.h"
#include "player/cameras/CameraService.h"
#include "player/players/PlayerService.h"

// A test in the world, which a new player has just entered.
class InWorldTest : public GameTest {
protected:
    InWorldTest() {
        UseBackend();
        Begin();
        Enter("Robin");
        TurnUntil([] { return ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer() != nullptr; });
        Turn(SecondsPerFrame, 30);
    }

    using PlayerService = Quenlow::Zimbary::Gameplay::Player::PlayerService;

    static Quenlow::Zimbary::Gameplay::Player::LocalPlayerController& Player() {
        return *ServiceLocator::Get<PlayerService>()->GetLocalPlayer();
    }

    static Engine::SceneNode& Thing(const std::string& name) { return *Engine::FindNode(name); }

    // Moves the player to a place before a thing, and turns the camera towards it.
    void StandBefore(const Engine::SceneNode& thing, const Engine::Vector3& offset) {
        const Engine::Transform& place = thing.Transform();
        const Engine::Vector3 position = place.ToWorld(offset);
        const Engine::Vector3 forward = (place.Position() - position) * Engine::Vector3(1, 0, 1);
        Player().TeleportTo(position, forward).Forget();
        Turn(SecondsPerFrame);
        ServiceLocator::Get<Quenlow::Zimbary::Gameplay::CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 40);
    }

    void Tap(const Engine::Vector3& spot) {
        Click(Engine::Vector2(Engine::Camera::Main()->WorldToScreen(spot)));
        Turn(SecondsPerFrame, 5);
    }
};
