#pragma once

#include "audio/AudioService.h"
#include "session/features/EntityFeature.h"
#include "things/slots/ASlotController.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class APlayerController;
}

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// A spot that the server makes for each player who comes, and where he takes a pose for a while.
class InteractableSlotController final : public SlotSystem::ASlotController {
public:
    using InteractableType = Server::Features::EntityFeature::InteractableType;

    std::string _owner;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _interactionAudio;
    InteractableType _interactableType = InteractableType::Dirt;

    bool ValidateCommand() const { return static_cast<bool>(_command); }

    // Asks the server for the spot, if this is the local player: once, and not for one who was there before.
    void CreateInteractable(const Engine::Ref<Player::APlayerController>& player);

    void OnStarted() override;

private:
    void OnPerformed() override;

    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
