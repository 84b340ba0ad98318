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

// A line that somebody has said.
struct ChatEntry {
    // The avatar's.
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

// All that is said on one channel during a connection.
class ChatChannel final : public Engine::Counted, public IChatEntryReceiver {
public:
    ChatChannel(Engine::Ref<Server::Features::ChatFeature> feature, ChannelType type);

    ChannelType Type() const { return _type; }

    const std::vector<ChatEntry>& Log() const { return _log; }

    // Raised once the line is in the log.
    Engine::EventPort<void(const ChatEntry&)>& OnEntryReceived() { return _onEntryReceived; }

    // The line comes back from the server like everybody else's.
    void Send(const std::string& message) const;

    void EntryReceived(const ChatEntry& entry) override;

private:
    const Engine::Ref<Server::Features::ChatFeature> _chatFeature;
    const ChannelType _type;
    std::vector<ChatEntry> _log;
    Engine::Event<void(const ChatEntry&)> _onEntryReceived;
};

}
