#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Connection {

// Shows the player why the game cannot connect to a server.
class ConnectionErrorHelper {
public:
    ConnectionErrorHelper() = delete;

    // Shows a message that fits the error code in the text. Shows nothing for an empty text.
    static void HandleConnectionError(const std::string& error);
};

}
