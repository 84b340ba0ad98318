#include "player/players/APlayerController.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/players/PlayerService.h"
#include "session/features/EntityItemFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/features/ModeFeature.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/OccupantComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Entities::Components::AvatarComponent;
using Entities::Components::OccupantComponent;
using Entities::Components::SlotComponent;
using Utils::ServiceLocator;

APlayerController::APlayerController(
    Identity identity, SceneNode& root, Handle<Transform> textAboveHead, PowerUp::PowerUpList powerUps)
    : _players(ServiceLocator::Get<PlayerService>())
    , _entitySystem(ServiceLocator::Get<Entities::EntitySystem>())
    , _id(std::move(identity.Id))
    , _roomUserId(identity.RoomUserId)
    , _entity(std::move(identity.Entity))
    , _profile(_entity->GetComponent<AvatarComponent>()->Profile())
    , _root(root)
    , _textAboveHeadTransform(std::move(textAboveHead))
    , _powerUpModule(Make<PowerUp::PlayerPowerUpModule>(*this, std::move(powerUps))) {}

void APlayerController::Begin(Owner owner) {
    _root->SetName(Format("{0} Entity={1} RoomId={2} UserId={3}", ShortTypeName(*this),
        _entity->Id().ToString(), _roomUserId, _id.ToString()));
    _entity->Removed().Subscribe(this, &APlayerController::OnRemoved);
    BindView(owner);
    _chatBalloon = _root->GetInChildren<ChatSystem::ChatBalloon>(Inactive::Included);
    BindChat();
    Component<OccupantComponent>()->VesselChanged().Subscribe(this, &APlayerController::OnVesselChanged);
}

void APlayerController::OnRemoved() {
    _players->Remove(_entity->Id());
}

void APlayerController::Dispose() {
    _cancellationSource.Cancel();
    if (_localChannel)
        _localChannel->OnEntryReceived().Unsubscribe(this, &APlayerController::OnChatEntryMessageReceived);
    if (_roomChannel)
        _roomChannel->OnEntryReceived().Unsubscribe(this, &APlayerController::OnRoomChatEntryReceived);
    if (_chat)
        _chat->IsTypingReceived.Unsubscribe(this, &APlayerController::IsTypingReceived);
}

// --- The avatar ---

void APlayerController::BindView(Owner owner) {
    _characterView = _root->GetInChildren<Avatar::CharacterView>();
    if (!_characterView)
        return;
    Avatar::CharacterView& view = *_characterView;
    _profile->DnaChanged().Subscribe(&view, &Avatar::CharacterView::ChangeDna);
    _profile->EquippedItemsChanged().Subscribe(this, &APlayerController::OnProfileOnEquippedItemsChanged);
    _profile->AvatarVisualChanged().Subscribe(&view, &Avatar::CharacterView::BuildCharacter);
    _playerGesture = Make<Gestures::PlayerGesturesDelegate>(_entity, view,
        owner == Owner::Remote ? MovementController::RemoteInterpolator::AnimationDelayInterval() : 0);
    const auto connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    _holdable = Make<Holdables::HoldableContainerDelegate>(_entity->Id(), "holdable0", view,
        connection->Holdable, connection->EntityItem, connection->Mode, owner == Owner::Local);
    view.CurrentCustomWalk.Changed().Subscribe(this, &APlayerController::OnCustomWalkItemChanged);
}

void APlayerController::SetRendererVisibility(bool isVisible) const {
    if (_characterView)
        _characterView->SetBodyVisible(isVisible);
}

void APlayerController::OnProfileOnEquippedItemsChanged(const ProfileSystem::EquippedItemList& items) {
    _characterView->EquipItems(items ? *items : std::vector<int>());
    _characterView->BuildCharacter();
}

void APlayerController::OnCustomWalkItemChanged(const Ref<CustomWalk::CustomWalkItem>& item) {
    _textAboveHeadTransform->SetLocalPosition(
        item ? item->TextContainerAboveHeadPosition : DEFAULT_TEXT_CONTAINER_POSITION);
}

// --- Seats ---

void APlayerController::OnVesselChanged(const OptionalId& seat) {
    _seatSource.Cancel();
    _seatSource = CancellationSource({Token()});
    if (seat)
        TakeSeat(*seat).Forget();
    else
        SetPlayerOnSlot({}, AttachmentOffset());
}

// The seat may appear later. It may also have been removed with its house or vehicle before the message about
// it was handled; then he has no seat.
Task<> APlayerController::TakeSeat(EntityId seat) {
    const Ref<Entities::EntityActor> actor = _entitySystem->TryGet(seat);
    const auto isRemoved = [&] { return !actor || _entitySystem->TryGet(seat) != actor; };
    co_await WaitUntil([&] { return isRemoved() || actor->Initialized; }, SeatToken());
    // Another player may have named something that is no seat.
    const Ref<SlotComponent> slot = isRemoved() ? nullptr : actor->GetComponent<SlotComponent>();
    if (slot)
        SetPlayerOnSlot(Seat{seat, slot}, AttachmentOffset());
    else
        Component<OccupantComponent>()->Execute({_entity->Id(), {}});
}

Ref<SlotComponent> APlayerController::CurrentSlot() const {
    const OptionalId& seat = Component<OccupantComponent>()->Vessel();
    const auto actor = seat ? _entitySystem->TryGet(*seat) : nullptr;
    return actor ? actor->GetComponent<SlotComponent>() : nullptr;
}

// --- Chat ---

void APlayerController::BindChat() {
    _chat = ServiceLocator::TryGet<ChatSystem::ChatService>();
    if (!_chat || !_chatBalloon)
        return;
    _localChannel = _chat->GetChannel(ChatSystem::ChannelType::LOCAL);
    if (_localChannel)
        _localChannel->OnEntryReceived().Subscribe(this, &APlayerController::OnChatEntryMessageReceived);
    _roomChannel = _chat->GetChannel(ChatSystem::ChannelType::ROOM);
    if (_roomChannel)
        _roomChannel->OnEntryReceived().Subscribe(this, &APlayerController::OnRoomChatEntryReceived);
    if (_localChannel && _roomChannel)
        _chat->IsTypingReceived.Subscribe(this, &APlayerController::IsTypingReceived);
}

void APlayerController::OnChatEntryMessageReceived(const ChatSystem::ChatEntry& entry) {
    if (entry.SenderId == _entity->Id())
        _chatBalloon->ShowBalloonMessage(entry.Content).Forget();
}

void APlayerController::OnRoomChatEntryReceived(const ChatSystem::ChatEntry& entry) {
    if (IsSeenTalking())
        OnChatEntryMessageReceived(entry);
}

void APlayerController::IsTypingReceived(bool isTyping, Server::DataStructures::RoomUserId user) {
    if (user != _roomUserId)
        return;
    // He may have begun to type while he was nearer.
    if (!isTyping)
        _chatBalloon->HideTypingBalloon();
    else if (IsSeenTalking())
        _chatBalloon->ShowTypingBalloon();
}

bool APlayerController::IsInBalloonDistance(const SceneNode& a, const SceneNode& b) {
    return LengthSquared(a.Transform().Position() - b.Transform().Position()) <= BALLOON_SQUARED_DISTANCE;
}

}
