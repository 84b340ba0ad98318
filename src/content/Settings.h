#pragma once

#include "world/configuration/Settings.h"

namespace Content {

// The game's settings. They name no servers: whoever starts the game does, or plays with local ones.
void BuildSettings(Quenlow::Zimbary::Gameplay::Configuration::Settings& settings);

}
