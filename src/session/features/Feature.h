#pragma once

#include "net/server/IServer.h"
#include "protocol/EventKeys.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// One subject of a connection to a game server. It listens to the server from its construction on, and goes
// with the connection.
class Feature : public Engine::Counted {
protected:
    explicit Feature(Engine::Ref<IServer> server)
        : _server(std::move(server)) {}

    // Calls the feature's member function with each message under the key that comes to the room. One that
    // can't be read fails by itself.
    template <class T, class M>
    void OnRoom(std::string_view key, void (T::*handler)(const M&)) {
        T* const self = static_cast<T*>(this);
        _server->OnRoomMessage(
            key, {self, [self, handler, key = std::string(key)](const Engine::Bytes& content) {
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
