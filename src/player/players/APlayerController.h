#pragma once

#include "avatar/view/CharacterView.h"
#include "player/chat/ChatBalloon.h"
#include "player/hand/HoldableContainerDelegate.h"
#include "player/hand/PlayerGesturesDelegate.h"
#include "player/health/PlayerHealthModule.h"
#include "player/health/PlayerPowerUpModule.h"
#include "session/chat/ChatService.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/EntitySystem.h"
#include "world/profile/IUserProfile.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::Player {

class PlayerService;

// A player in the room. It applies the state of his entity, as the server reports it, to his avatar, and
// exists as long as the entity does.
class APlayerController : public Engine::Counted,
                          public Engine::IDisposable,
                          public PowerUp::IPlayerPowerUpModuleDelegate {
public:
    using UserId = Server::DataStructures::UserId;
    using EntityId = Entities::EntityId;

    const UserId& Id() const { return _id; }

    Server::DataStructures::RoomUserId RoomUserId() const { return _roomUserId; }

    // His public profile.
    const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const { return _profile; }

    const Engine::Ref<Entities::EntityActor>& Entity() const { return _entity; }

    // The scene object that represents him.
    const Engine::Handle<Engine::SceneNode>& Root() const { return _root; }

    // His avatar, or none if the scene object has none.
    const Engine::Handle<Avatar::CharacterView>& CharacterView() const { return _characterView; }

    Animation::PlayerAnimatorWrapper& Animator() const { return _characterView->AnimatorWrapper(); }

    // His hand, or none without an avatar.
    const Engine::Ref<Holdables::HoldableContainerDelegate>& Holdable() const { return _holdable; }

    // The id of the slot that represents his hand.
    const EntityId& HoldableSlotId() const { return _holdable->SlotId(); }

    const Engine::Ref<Gestures::PlayerGesturesDelegate>& PlayerGesture() const { return _playerGesture; }

    const Engine::Ref<PowerUp::PlayerPowerUpModule>& PlayerPowerUpModule() const { return _powerUpModule; }

    const Engine::Ref<Player::PlayerHealthModule>& PlayerHealthModule() const { return _healthModule; }

    // Shows or hides the avatar's body, which may not be built yet. Does nothing without an avatar.
    void SetRendererVisibility(bool isVisible) const;

    // Whether the avatar's body is hidden by SetRendererVisibility.
    bool IsHidden() const { return _characterView && !_characterView->IsBodyVisible(); }

    // Called when the entity has been removed.
    void Dispose() override;

protected:
    struct Identity {
        UserId Id;
        Server::DataStructures::RoomUserId RoomUserId;
        Engine::Ref<Entities::EntityActor> Entity;
    };

    // textAboveHead is the parent of the name and the chat balloon.
    APlayerController(Identity identity, Engine::SceneNode& root,
        Engine::Handle<Engine::Transform> textAboveHead, PowerUp::PowerUpList powerUps);

    enum class Owner : bool { Local, Remote };

    // Starts following the entity. The constructor of each derived class must call this, when the object has
    // its final type.
    void Begin(Owner owner);

    // A seat with its entity id and component.
    struct Seat {
        EntityId Id;
        Engine::Ref<Entities::Components::SlotComponent> Slot;
    };

    // Called when he has taken a seat, or with none when he has left it.
    virtual void SetPlayerOnSlot(const std::optional<Seat>& seat, const Engine::Vector3& offset) = 0;

    virtual void OnProfileOnEquippedItemsChanged(const ProfileSystem::EquippedItemList& items);
    virtual void OnCustomWalkItemChanged(const Engine::Ref<CustomWalk::CustomWalkItem>& item);

    // Whether the local player is near enough to see this player's balloon for lines on the room channel.
    virtual bool IsSeenTalking() const = 0;

    // The seat that he has taken, if it exists on this client.
    Engine::Ref<Entities::Components::SlotComponent> CurrentSlot() const;

    // The offset at which his body sits on a seat.
    Engine::Vector3 AttachmentOffset() const {
        return _characterView ? _characterView->AttachmentOffset() : Engine::Vector3(0);
    }

    const Engine::Handle<PlayerService>& Players() const { return _players; }

    const Engine::Ref<Entities::EntitySystem>& EntitySystem() const { return _entitySystem; }

    // Cancelled when he changes or leaves the seat, and when the entity is removed.
    const Engine::CancellationToken& SeatToken() const { return _seatSource.Token(); }

    // Cancelled when the entity is removed.
    const Engine::CancellationToken& Token() const { return _cancellationSource.Token(); }

    // Throws MissingReferenceError if the entity has no such component.
    template <class T>
    Engine::Ref<T> Component() const {
        return Engine::Ref(&*_entity->GetComponent<T>());
    }

    static bool IsInBalloonDistance(const Engine::SceneNode& a, const Engine::SceneNode& b);

    Engine::Ref<Player::PlayerHealthModule> _healthModule;

private:
    using OptionalId = Entities::Components::OccupantComponent::Optional;

    // Beyond about 22 units, a balloon is too small to read.
    static constexpr float BALLOON_SQUARED_DISTANCE = 500;
    static constexpr Engine::Vector3 DEFAULT_TEXT_CONTAINER_POSITION{0, 3, 0};

    void BindView(Owner owner);
    void BindChat();
    void OnRemoved();
    void OnVesselChanged(const OptionalId& seat);
    Engine::Task<> TakeSeat(EntityId seat);
    void OnChatEntryMessageReceived(const ChatSystem::ChatEntry& entry);
    void OnRoomChatEntryReceived(const ChatSystem::ChatEntry& entry);
    void IsTypingReceived(bool isTyping, Server::DataStructures::RoomUserId user);

    const Engine::Handle<PlayerService> _players;
    const Engine::Ref<Entities::EntitySystem> _entitySystem;
    const UserId _id;
    const Server::DataStructures::RoomUserId _roomUserId;
    const Engine::Ref<Entities::EntityActor> _entity;
    const Engine::Ref<ProfileSystem::IUserProfile> _profile;
    const Engine::Handle<Engine::SceneNode> _root;
    const Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    const Engine::Ref<PowerUp::PlayerPowerUpModule> _powerUpModule;
    Engine::Handle<Avatar::CharacterView> _characterView;
    Engine::Ref<Holdables::HoldableContainerDelegate> _holdable;
    Engine::Ref<Gestures::PlayerGesturesDelegate> _playerGesture;
    Engine::Handle<ChatSystem::ChatBalloon> _chatBalloon;
    Engine::Ref<ChatSystem::ChatService> _chat;
    // None if chat is not available.
    Engine::Ref<ChatSystem::ChatChannel> _localChannel;
    Engine::Ref<ChatSystem::ChatChannel> _roomChannel;
    const Engine::CancellationSource _cancellationSource;
    Engine::CancellationSource _seatSource{{_cancellationSource.Token()}};
};

}
