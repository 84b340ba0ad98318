#pragma once

#include "protocol/chat.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "session/players/IPlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Sends and receives chat messages, and the state of players who are typing.
class ChatFeature final : public EntityDispatchingFeature {
public:
    explicit ChatFeature(Engine::Ref<IServer> server);

    // An empty text is not sent.
    void SendChatMessage(Generated::ChannelType channelType, const std::string& txt) const;
    void SendIsTyping(bool isTyping) const;

private:
    void OnMessage(const Generated::BroadcastChatMessage& message);
    void OnTyping(const Generated::IsTypingBroadcast& message);

    const Engine::Ref<PlayerSystem::IPlayerService> _playerManager =
        Utils::ServiceLocator::Get<PlayerSystem::IPlayerService>();
};

}
