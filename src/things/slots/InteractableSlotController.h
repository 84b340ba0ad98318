#pragma once

#include "audio/AudioService.h"
#include "session/features/EntityFeature.h"
#include "things/slots/ASlotController.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class APlayerController;
}

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// A slot that the server creates for each player who joins, and in which he takes a pose for a while.
class InteractableSlotController final : public SlotSystem::ASlotController {
public:
    using InteractableType = Server::Features::EntityFeature::InteractableType;

    std::string _owner;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _interactionAudio;
    InteractableType _interactableType = InteractableType::Dirt;

    bool ValidateCommand() const { return static_cast<bool>(_command); }

    // Requests the slot from the server if this is the local player. Requests it only once, and not for a
    // player who joined before this object started.
    void CreateInteractable(const Engine::Ref<Player::APlayerController>& player);

    void OnStarted() override;

private:
    void OnPerformed() override;

    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
