/*
 * Passes outgoing messages to the chat feature and records incoming ones; Send does not touch the
 * log.
 */
#include "session/chat/ChatChannel.h"

#include "session/features/ChatFeature.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

ChatChannel::ChatChannel(Engine::Ref<Server::Features::ChatFeature> feature, ChannelType type)
    : _chatFeature(std::move(feature))
    , _type(type) {}

void ChatChannel::Send(const std::string& message) const {
    _chatFeature->SendChatMessage(_type, message);
}

void ChatChannel::EntryReceived(const ChatEntry& entry) {
    // Added first, so that listeners already find the entry in Log().
    _log.push_back(entry);
    _onEntryReceived.Raise(entry);
}

}
