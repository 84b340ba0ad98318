#pragma once

#include <string>

namespace LocalServer {

// Why a player cannot have this name: a key of the game's texts, or an empty text if he can.
std::string RefusalOfNickname(const std::string& nickname);

}
