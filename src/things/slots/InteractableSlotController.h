#pragma once

#include "audio/AudioService.h"
#include "session/connection/ServerConnection.h"
#include "session/features/EntityFeature.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class APlayerController;
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// A spot that the server makes for each player who comes, and where he takes a pose for a while.
class InteractableSlotController final : public Engine::Component,
                                         public Clickable::AClickableEntity,
                                         public IEntityPartController {
public:
    using InteractableType = Server::Features::EntityFeature::InteractableType;

    std::string _owner;
    // None for a spot that can't be used.
    Engine::Ref<Clickable::SerializedInteractionCommand> _interactCommand;
    Engine::Handle<AnimatorExtras::AAnimationOverride> _animationData;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _interactionAudio;
    InteractableType _interactableType = InteractableType::Dirt;

    const EntityId& Id() const { return _id; }

    bool ValidateCommand() const { return static_cast<bool>(_interactCommand); }

    // Asks the server for the spot, if this is the local player: once, and not for one who was there before.
    void CreateInteractable(const Engine::Ref<Player::APlayerController>& player);

    std::vector<Engine::Ref<Clickable::InteractionCommand>> Commands() override;
    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId& entity) override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void Interact();

    EntityId _id;
    Engine::Ref<Server::ServerConnection> _serverConnection;
    Engine::Handle<EntitySystem> _entitySystem;
    Engine::Handle<Player::PlayerService> _playerManager;
    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
