#pragma once

#include <string>

namespace LocalServer {

// Returns why the nickname is refused, as a key of the game's texts, or an empty text if it is allowed.
std::string RefusalOfNickname(const std::string& nickname);

}
