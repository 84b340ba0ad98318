#pragma once

#include "engine/scene/Object.h"
#include "engine/values/OrderedMap.h"
#include "session/chat/ChatChannel.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

class ChatBoxView;

// The lines of each channel, formatted for the chat box.
class ChatBoxModel final : public Engine::Counted {
public:
    // The view formats the lines.
    explicit ChatBoxModel(Engine::Handle<ChatBoxView> view);

    // Replaces the channel's lines with those of its log.
    void RegisterChatChannel(const ChatChannel& channel);

    void AppendNewEntry(ChannelType type, const ChatEntry& entry);

    // All lines of each channel, oldest first. ChannelsLastMessage has the newest line of each.
    const Engine::OrderedMap<ChannelType, std::string>& ChannelsLog() const { return _channelsLog; }

    const Engine::OrderedMap<ChannelType, std::string>& ChannelsLastMessage() const {
        return _channelsLastMessage;
    }

private:
    std::string ChatEntryToString(const ChatEntry& entry) const;

    Engine::OrderedMap<ChannelType, std::string> _channelsLog;
    Engine::OrderedMap<ChannelType, std::string> _channelsLastMessage;
    const Engine::Handle<ChatBoxView> _view;
};

}
