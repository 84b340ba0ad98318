#pragma once

#include "engine/core/Log.h"
#include "world/configuration/Settings.h"
#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// What the entity system writes to the log.
class EntitySystemSettings final : public Configuration::SettingsSection {
public:
    // Whether every message remembers the calls that led to it.
    Configuration::PerEnvironmentConfiguration<bool> StoreTraces;
    // Lines of these levels are not written.
    Configuration::PerEnvironmentConfiguration<std::vector<Engine::LogLevel>> IgnoreLogTypes;
    // Messages for these components are handled without a line.
    std::vector<ComponentType> IgnoreProcessing;
};

}
