#pragma once

#include "engine/tasks/Task.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Store {

// The catalogue at an address with {0} in the place of the version: the one for this version of the game, or
// else the latest. None if neither can be had; the log tells why. Throws FormatError if the address has no
// such form.
Engine::Task<std::optional<std::string>> FetchStoreJson(std::string url);

}
