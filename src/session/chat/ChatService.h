#pragma once

#include "engine/values/OrderedMap.h"
#include "session/chat/ChatChannel.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// Has the chat channels of the current connection, unless chat is restricted in the region of the player. A
// service.
class ChatService final : public Engine::Counted {
public:
    ChatService(Engine::Ref<Connection::ConnectionController> connectionController, bool regionRestricted);

    // None if there is no connection or chat is restricted.
    Engine::Ref<ChatChannel> GetChannel(ChannelType type);

    // Tells the room whether the player is typing.
    void SendIsTyping(bool isTyping) const;

    // Raised by the connection when a player in the room has begun or stopped typing.
    Engine::Event<void(bool isTyping, Server::DataStructures::RoomUserId user)> IsTypingReceived;

private:
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const bool _regionRestricted;
    Engine::OrderedMap<ChannelType, Engine::Ref<ChatChannel>> _channelList;
};

}
