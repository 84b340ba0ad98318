#pragma once

#include "engine/core/Log.h"
#include "world/configuration/Settings.h"
#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Settings for the log of the entity system.
class EntitySystemSettings final : public Configuration::SettingsSection {
public:
    // Whether every message stores the call stack that created it.
    Configuration::PerEnvironmentConfiguration<bool> StoreTraces;
    // Lines of these levels are not written.
    Configuration::PerEnvironmentConfiguration<std::vector<Engine::LogLevel>> IgnoreLogTypes;
    // Messages for these components are not logged when they are handled.
    std::vector<ComponentType> IgnoreProcessing;
};

}
