#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Connection {

// Tells the player why no game server can be had.
class ConnectionErrorHelper {
public:
    ConnectionErrorHelper() = delete;

    // Finds what the servers mean by certain words in a failure. Shows nothing for an empty text.
    static void HandleConnectionError(const std::string& error);
};

}
