#pragma once

#include "engine/core/Event.h"
#include "protocol/chat.pb.h"
#include "protocol/Protocol.h"
#include "world/entities/EntityId.h"

#include <vector>

namespace Quenlow::Zimbary::Gameplay::Server::Features {

class ChatFeature;

}

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

using Server::Generated::ChannelType;

// One message of a player in the chat.
struct ChatEntry {
    // The entity of the sender's avatar.
    Entities::EntityId SenderId;
    std::string Content;
    std::string Nickname;
    bool IsFriend = false;
};

class IChatEntryReceiver {
public:
    virtual ~IChatEntryReceiver() = default;
    virtual void EntryReceived(const ChatEntry& entry) = 0;
};

// The messages of one chat channel during a connection.
class ChatChannel final : public Engine::Counted, public IChatEntryReceiver {
public:
    ChatChannel(Engine::Ref<Server::Features::ChatFeature> feature, ChannelType type);

    ChannelType Type() const { return _type; }

    const std::vector<ChatEntry>& Log() const { return _log; }

    // Raised after the message has been added to the log.
    Engine::EventPort<void(const ChatEntry&)>& OnEntryReceived() { return _onEntryReceived; }

    // Sends a message. The server then sends it to all players in the room, also back to this one.
    void Send(const std::string& message) const;

    void EntryReceived(const ChatEntry& entry) override;

private:
    const Engine::Ref<Server::Features::ChatFeature> _chatFeature;
    const ChannelType _type;
    std::vector<ChatEntry> _log;
    Engine::Event<void(const ChatEntry&)> _onEntryReceived;
};

}
