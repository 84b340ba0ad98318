#pragma once

#include "audio/triggers/AAudioTrigger.h"
#include "physics/CharacterMotor.h"
#include "ui/transitions/TransitionService.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A pad that brings the player to another one while the screen is covered. Its trigger must not reach to
// where players arrive, or it sends them back.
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
