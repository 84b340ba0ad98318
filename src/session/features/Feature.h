#pragma once

#include "net/server/IServer.h"
#include "protocol/EventKeys.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// Handles one subject of a connection to a game server. It subscribes to the server's messages when it is
// made, and lives as long as the connection.
class Feature : public Engine::Counted {
protected:
    explicit Feature(Engine::Ref<IServer> server)
        : _server(std::move(server)) {}

    // Calls a member function for each room message with this key, unless it is ignored. A message that
    // cannot be parsed throws FormatError.
    template <class T, class M>
    void OnRoom(
        std::string_view key, void (T::*handler)(const M&),
        std::function<bool()> isIgnored = [] { return false; }) {
        T* const self = static_cast<T*>(this);
        _server->OnRoomMessage(
            key, {self, [self, handler, isIgnored, key = std::string(key)](const Engine::Bytes& content) {
                      if (isIgnored())
                          return;
                      M message;
                      if (!message.ParseFromArray(content.data(), static_cast<int>(content.size())))
                          throw Engine::FormatError("Received an event " + key + " that is none");
                      (self->*handler)(message);
                  }});
    }

    void SendToRoom(std::string_view key, const google::protobuf::Message& message) const {
        _server->SendRoomMessage(key, Engine::BytesOf(message.SerializeAsString()), Delivery::Reliable);
    }

    const Engine::Ref<IServer> _server;
};

}
