#pragma once

#include "engine/tasks/Task.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Store {

// Downloads the catalogue for this version of the game, or else the latest one. The address has {0} for the
// version; if it is malformed, FormatError is thrown. Returns none if neither catalogue is available, and
// logs why.
Engine::Task<std::optional<std::string>> FetchStoreJson(std::string url);

}
