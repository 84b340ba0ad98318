/*
 * Creates channels on demand and keeps one for each type until the server changes.
 */
#include "session/chat/ChatService.h"

#include "session/features/ChatFeature.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

using namespace Engine;
using Connection::ConnectionController;

ChatService::ChatService(Ref<ConnectionController> connectionController, bool regionRestricted)
    : _connectionController(std::move(connectionController))
    , _regionRestricted(regionRestricted) {
    // A channel holds the Chat feature of the connection it was made for, so the old channels must
    // go when the connection changes.
    _connectionController->ServerChanged().Subscribe(
        this, [this](const ConnectionController::ConnectionRef&) { _channelList.Clear(); });
}

Ref<ChatChannel> ChatService::GetChannel(ChannelType type) {
    if (_regionRestricted || !_connectionController->Connection())
        return nullptr;
    // A reference into the map: a missing type gets an empty entry, and the assignment below fills
    // it for later calls.
    Ref<ChatChannel>& channel = _channelList[type];
    if (!channel)
        channel = Make<ChatChannel>(_connectionController->Connection()->Chat, type);
    return channel;
}

void ChatService::SendIsTyping(bool isTyping) const {
    if (_connectionController->Connection())
        _connectionController->Connection()->Chat->SendIsTyping(isTyping);
}

}
