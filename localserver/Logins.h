#pragma once

#include "localserver/Rooms.h"

namespace LocalServer {

// Who comes into the world, and into which room.
class Logins {
public:
    explicit Logins(Rooms& rooms);

    // Whose token this is, or an empty text for nobody's. Without it, a token is the user id itself.
    void SetIdentification(std::function<std::string(const std::string& userToken)> identify) {
        _identify = std::move(identify);
    }

private:
    // Answers a request that leads into a room: the function gives which, or none if it refuses.
    template <class Request, class Response>
    void OnEntering(
        std::string key, std::function<std::optional<int>(User&, const Request&, Response&)> answer);

    Rooms& _rooms;
    std::function<std::string(const std::string&)> _identify = [](const std::string& token) { return token; };
};

}
