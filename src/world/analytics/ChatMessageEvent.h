/*
 * Reports a first chat message together with the kind of channel it was written in.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"
#include "protocol/chat.pb.h"
#include "protocol/Protocol.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player's first line in a kind of chat.
class ChatMessageEvent final : public BaseAnalyticsEvent {
public:
    explicit ChatMessageEvent(Server::Generated::ChannelType channelType) {
        // Whatever isn't ROOM counts as "Local", so a channel type added to the protocol would be
        // reported as "Local" too until it gets a case here.
        Parameters.Add("channelType", channelType == Server::Generated::ROOM ? "Room" : "Local");
    }

    std::string Name() const override { return "first_chat_message"; }
};

}
