#pragma once

#include "engine/values/OrderedMap.h"
#include "session/chat/ChatChannel.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// Gives out the channels of the present connection, unless chat is restricted where the player is. A service.
class ChatService final : public Engine::Counted {
public:
    ChatService(Engine::Ref<Connection::ConnectionController> connectionController, bool regionRestricted);

    // None while there is no connection, or where chat is restricted.
    Engine::Ref<ChatChannel> GetChannel(ChannelType type);

    // Tells the room whether the player is typing.
    void SendIsTyping(bool isTyping) const;

    // Somebody in the room has begun or stopped to type. Raised by the connection.
    Engine::Event<void(bool isTyping, Server::DataStructures::RoomUserId user)> IsTypingReceived;

private:
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const bool _regionRestricted;
    Engine::OrderedMap<ChannelType, Engine::Ref<ChatChannel>> _channelList;
};

}
