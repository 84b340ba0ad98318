#pragma once

#include "localserver/PrivateServers.h"

namespace LocalServer {

// Logs players in, and moves them between rooms.
class Logins {
public:
    Logins(Rooms& rooms, PrivateServers& servers);

    // The function returns the user id that a token belongs to, or an empty text. By default, the token
    // itself is the user id.
    void SetIdentification(std::function<std::string(const std::string& userToken)> identify) {
        _identify = std::move(identify);
    }

private:
    // Answers a request that leads into a room. The function returns the room, or none if it refuses.
    template <class Request, class Response>
    void OnEntering(
        std::string key, std::function<std::optional<int>(User&, const Request&, Response&)> answer);

    Rooms& _rooms;
    std::function<std::string(const std::string&)> _identify = [](const std::string& token) { return token; };
};

}
