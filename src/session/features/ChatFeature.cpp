#include "session/features/ChatFeature.h"

#include "session/chat/ChatService.h"
#include "session/friends/IWriteHandle.h"
#include "world/entities/components/AvatarComponent.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using ChatSystem::ChatService;
using DataStructures::RoomUserId;
using Utils::ServiceLocator;

ChatFeature::ChatFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::ChatMessage, &ChatFeature::OnMessage);
    OnRoom(EventKeys::IsTyping, &ChatFeature::OnTyping);
}

void ChatFeature::OnMessage(const Generated::BroadcastChatMessage& message) {
    const Ref<ChatService> chat = ServiceLocator::TryGet<ChatService>();
    const Ref<ChatSystem::ChatChannel> channel = chat ? chat->GetChannel(message.channel()) : nullptr;
    const auto sender = _playerManager->TryGetIds(RoomUserId(message.senderroomuserid()));
    const Ref<Entities::EntityActor> avatar = sender ? _entitySystem->TryGet(sender->Entity) : nullptr;
    if (!channel || !avatar)
        return;
    const auto profile = avatar->GetComponent<Entities::Components::AvatarComponent>()->Profile();
    const bool isFriend = ServiceLocator::Get<FriendsSystem::IWriteHandle>()->IsFriend(profile->UserId());
    channel->EntryReceived({sender->Entity, message.message(), profile->Nickname(), isFriend});
}

void ChatFeature::OnTyping(const Generated::IsTypingBroadcast& message) {
    if (const Ref<ChatService> chat = ServiceLocator::TryGet<ChatService>())
        chat->IsTypingReceived.Raise(message.istyping(), RoomUserId(message.roomuserid()));
}

void ChatFeature::SendChatMessage(Generated::ChannelType channelType, const std::string& txt) const {
    if (txt.empty())
        return;
    Generated::SendChatMessage message;
    message.set_message(txt);
    message.set_channel(channelType);
    SendToRoom(EventKeys::ChatMessage, message);
}

void ChatFeature::SendIsTyping(bool isTyping) const {
    Generated::IsTypingRequest message;
    message.set_istyping(isTyping);
    SendToRoom(EventKeys::IsTyping, message);
}

}
