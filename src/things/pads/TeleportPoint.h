#pragma once

#include "audio/triggers/AAudioTrigger.h"
#include "physics/CharacterMotor.h"
#include "ui/transitions/TransitionService.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A pad that teleports the player to another pad while the screen is covered. Players arrive at the other
// pad's own position, which its trigger must not contain, or they are sent back.
class TeleportPoint final : public Audio::AAudioTrigger {
public:
    Engine::Handle<TeleportPoint> _destination;

    void OnStarted() override;
    void PlayAudio() override;
    void OnTriggerEntered(Engine::Collider& collider) override;

private:
    class Standstill;

    Engine::Task<> Teleport(Engine::Handle<Engine::CharacterMotor> motor);

    Engine::Handle<Transitions::TransitionService> _transitionService;
    bool _teleporting = false;
};

}
