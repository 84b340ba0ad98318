#include "session/features/EntityFeature.h"

#include "engine/tasks/FailureOf.h"
#include "engine/values/Text.h"
#include "session/ProtobufExtensions.h"
#include "world/entities/messages/AudioSourceMessage.h"
#include "world/entities/messages/AvatarMessage.h"
#include "world/entities/messages/EntityColorMessage.h"
#include "world/entities/messages/LockableMessage.h"
#include "world/entities/messages/PlayerHealthMessage.h"
#include "world/entities/messages/SlotMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using namespace Entities::Messages;
using DataStructures::RoomUserId;
using DataStructures::UserId;
using PlayerSystem::PlayerKind;

EntityFeature::EntityFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::UpdateEntitySlotResponse, &EntityFeature::OnSlot);
    OnRoom(EventKeys::UpdateAvatar, &EntityFeature::OnAvatarUpdated);
    OnRoom(EventKeys::InitialAvatars, &EntityFeature::OnAvatars);
    OnRoom(EventKeys::AvatarJoinedResponse, &EntityFeature::OnAvatar);
    _server->OnOtherUserLeftRoom({this, &EntityFeature::OnOtherUserLeft});
    _server->OnLocalUserLeftRoom({this, &EntityFeature::OnLocalUserLeft});
    // A server may only say which room comes next. This is called on the receiving thread.
    _server->OnLocalUserJoinRoom({this,
        [this] { MainThreadRunner::Run([entities = _entitySystem] { entities->SetBetweenRooms(false); }); }});
    _server->RegisterForDisconnection({this, [this] { OnLocalUserLeft(0); }});
    OnRoom(EventKeys::InitialSlotsState, &EntityFeature::OnSlots);
    OnRoom(EventKeys::EntityColorState, &EntityFeature::OnColors);
    OnRoom(EventKeys::EntityColorUpdate, &EntityFeature::OnColor);
    OnRoom(EventKeys::LockableState, &EntityFeature::OnLocks);
    OnRoom(EventKeys::UpdateLockable, &EntityFeature::OnLock);
    OnRoom(EventKeys::AudioSourceUpdate, &EntityFeature::OnAudio);
    OnRoom(EventKeys::AudioSourceState, &EntityFeature::OnAudios);
    OnRoom(EventKeys::PlayerHealthUpdate, &EntityFeature::OnHealth);
    OnRoom(EventKeys::PlayerHealthState, &EntityFeature::OnHealths);
}

void EntityFeature::OnSlot(const Generated::UpdateEntitySlotResponse& slot) {
    const SlotMessage::Pair pair =
        SlotMessage::CreatePair(EntityId(slot.entityid()), EntityId(slot.placeable()), slot.occupying());
    _entitySystem->Dispatcher().Dispatch(pair.Slot);
    _entitySystem->Dispatcher().Dispatch(pair.Occupy);
}

void EntityFeature::OnSlots(const Generated::InitialSlotsState& state) {
    for (const auto& slot : state.slots())
        OnSlot(slot);
}

void EntityFeature::OnAvatarUpdated(const Generated::UpdateAvatarResponse& avatar) {
    const EntityId entity(avatar.entityid());
    for (auto& [id, joining] : _joining) {
        if (joining.Entity == entity) {
            joining.Profile = ProtobufExtensions::ToProfile(avatar, joining.User);
            return;
        }
    }
    if (const auto player = _playerService->TryGetIds(entity))
        Dispatch<AvatarMessage>(entity, ProtobufExtensions::ToProfile(avatar, player->User));
}

void EntityFeature::OnAvatars(const Generated::InitialAvatars& avatars) {
    for (const auto& avatar : avatars.avatars())
        OnAvatar(avatar);
}

void EntityFeature::OnAvatar(const Generated::AvatarJoinedResponse& avatar) {
    OnAvatarJoined(avatar).Forget();
}

// A player may be announced twice, alone and in the list of all avatars, and may leave before his avatar has
// been created.
Task<> EntityFeature::OnAvatarJoined(Generated::AvatarJoinedResponse avatar) {
    const int roomUserId = avatar.roomuserid();
    const UserId userId(avatar.userid());
    if (IsBlank(avatar.userid()) || !avatar.has_avatar() || _playerService->PlayerAlreadyExists(userId) ||
        _joining.contains(roomUserId))
        co_return;
    const CancellationSource leaving;
    _joining.emplace(roomUserId, Joining{EntityId(avatar.entityid()), userId,
                                     ProtobufExtensions::ToProfile(avatar.avatar(), userId), leaving});
    const std::exception_ptr failure = co_await FailureOf(Join(std::move(avatar), leaving.Token()));
    // If the player has left, he may already be joining again.
    if (!leaving.IsCancelled())
        _joining.erase(roomUserId);
    if (failure)
        std::rethrow_exception(failure);
}

Task<> EntityFeature::Join(Generated::AvatarJoinedResponse avatar, CancellationToken hasLeft) {
    const PlayerKind kind =
        avatar.roomuserid() == _server->RoomUserId() ? PlayerKind::Local : PlayerKind::Remote;
    const EntityId entity(avatar.entityid());
    co_await _entitySystem->WaitUntilReady();
    hasLeft.ThrowIfCancelled();
    // The local player may have set off for another room in the frame of the announcement.
    if (_entitySystem->IsBetweenRooms())
        throw CancelledError();
    co_await _playerService->Create(
        kind, {entity, UserId(avatar.userid()), RoomUserId(avatar.roomuserid())}, hasLeft);
    co_await _entitySystem->WaitUntilReady();
    hasLeft.ThrowIfCancelled();
    Dispatch<AvatarMessage>(entity, _joining.at(avatar.roomuserid()).Profile);
}

void EntityFeature::OnOtherUserLeft(int roomUserId) {
    if (const auto joining = _joining.extract(roomUserId))
        StopJoining(joining.mapped());
    if (const auto player = _playerService->TryGetIds(RoomUserId(roomUserId)))
        _entitySystem->RemoveEntity(player->Entity);
}

// When the local player leaves the room, all other players stop joining, too.
void EntityFeature::OnLocalUserLeft(int) {
    _entitySystem->SetBetweenRooms(false);
    for (const auto& [id, joining] : std::exchange(_joining, {}))
        StopJoining(joining);
}

void EntityFeature::StopJoining(const Joining& joining) const {
    joining.Leaving.Cancel();
    // The entity system may already keep messages for the avatar.
    _entitySystem->RemoveEntity(joining.Entity);
}

void EntityFeature::OnColor(const Generated::EntityColorUpdate& color) {
    Dispatch<EntityColorMessage>(
        EntityId(color.entityid()), Color(ProtobufExtensions::ToColor(color.color())));
}

void EntityFeature::OnColors(const Generated::EntityColorState& state) {
    for (const auto& color : state.entities())
        OnColor(color);
}

void EntityFeature::OnLock(const Generated::UpdateLockable& lock) {
    Dispatch<LockableMessage>(EntityId(lock.entityid()), lock.locked());
}

void EntityFeature::OnLocks(const Generated::LockableState& state) {
    for (const auto& lock : state.entities())
        OnLock(lock);
}

void EntityFeature::OnAudio(const Generated::AudioSourceUpdate& audio) {
    Dispatch<AudioSourceMessage>(EntityId(audio.entityid()), audio.audio());
}

void EntityFeature::OnAudios(const Generated::AudioSourceState& state) {
    for (const auto& audio : state.entities())
        OnAudio(audio);
}

void EntityFeature::OnHealth(const Generated::PlayerHealthUpdate& health) {
    Dispatch<PlayerHealthMessage>(EntityId(health.entityid()), static_cast<float>(health.health()));
}

void EntityFeature::OnHealths(const Generated::PlayerHealthState& state) {
    for (const auto& health : state.entities())
        OnHealth(health);
}

void EntityFeature::SendSlotUpdate(
    const EntityId& slotId, const EntityId& placeable, bool occupying, const std::string& owner) const {
    Generated::UpdateEntitySlotRequest request;
    request.set_entityid(slotId.ToString());
    request.set_placeable(placeable.ToString());
    request.set_occupying(occupying);
    request.set_owner(owner);
    SendToRoom(EventKeys::UpdateEntitySlotRequest, request);
}

void EntityFeature::SendCreateInteractable(
    const EntityId& interactableId, const EntityId& interacter, InteractableType type) const {
    if (type != InteractableType::Dirt)
        throw ArgumentOutOfRangeError("type");
    Generated::CreateInteractableRequest request;
    request.set_entityid(interactableId.ToString());
    request.set_interacter(interacter.ToString());
    request.set_type(Generated::DIRT);
    SendToRoom(EventKeys::CreateInteractableRequest, request);
}

void EntityFeature::SendCustomizationUpdate(
    const std::vector<int>& equippedItems, const ProfileSystem::Dna& dna) const {
    Generated::UpdateAvatarRequest request;
    *request.mutable_dna() = ProtobufExtensions::ToProtobuf(dna);
    request.mutable_newitems()->Add(equippedItems.begin(), equippedItems.end());
    SendToRoom(EventKeys::UpdateAvatar, request);
}

void EntityFeature::SendRoleUpdate(std::optional<int> role) const {
    Generated::UpdateRoleRequest request;
    request.set_role(role.value_or(-1));
    SendToRoom(EventKeys::UpdateRoleRequest, request);
}

void EntityFeature::SendTraitsUpdate(const std::vector<int>& traits) const {
    Generated::UpdateTraitsRequest request;
    request.mutable_traits()->Add(traits.begin(), traits.end());
    SendToRoom(EventKeys::UpdateTraitsRequest, request);
}

void EntityFeature::SendColorUpdate(const EntityId& id, const Color32& color) const {
    Generated::UpdateColorRequest request;
    request.set_entityid(id.ToString());
    request.set_color(ProtobufExtensions::ToProtobuf(color));
    SendToRoom(EventKeys::UpdateColorRequest, request);
}

void EntityFeature::SendLockUpdate(const EntityId& id, bool locked) const {
    Generated::UpdateLockableRequest request;
    request.set_entityid(id.ToString());
    request.set_locked(locked);
    SendToRoom(EventKeys::UpdateLockableRequest, request);
}

void EntityFeature::SendAudioSourceUpdate(const EntityId& id, int audioId, const std::string& owner) const {
    Generated::AudioSourceUpdateRequest request;
    request.set_entityid(id.ToString());
    request.set_audio(audioId);
    request.set_owner(owner);
    SendToRoom(EventKeys::AudioSourceUpdateRequest, request);
}

}
