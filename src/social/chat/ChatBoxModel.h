#pragma once

#include "engine/scene/Object.h"
#include "engine/values/OrderedMap.h"
#include "session/chat/ChatChannel.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

class ChatBoxView;

// All that was said on each channel, as the chat box shows it.
class ChatBoxModel final : public Engine::Counted {
public:
    // The view formats the lines.
    explicit ChatBoxModel(Engine::Handle<ChatBoxView> view);

    // Begins anew with what the channel's log has.
    void RegisterChatChannel(const ChatChannel& channel);

    void AppendNewEntry(ChannelType type, const ChatEntry& entry);

    // By channel: all lines, oldest first, and the newest one.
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
