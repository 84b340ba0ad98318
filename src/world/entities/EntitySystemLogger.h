#pragma once

#include "engine/values/Format.h"
#include "world/entities/AEntityMessage.h"
#include "world/entities/EntitySystemSettings.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Writes what happens to entities. Made for thousands of calls a second, most of which write nothing.
class EntitySystemLogger {
public:
    explicit EntitySystemLogger(Engine::Ref<const EntitySystemSettings> settings)
        : _settings(std::move(settings)) {}

    const EntitySystemSettings& Settings() const { return *_settings; }

    // The arguments fill the format's places; the message is the one that the line is about, or none.
    template <class... Arguments>
    void LogFormat(Engine::LogLevel level, const EntityId& entity, std::string_view format,
        const AEntityMessage* source, const Arguments&... arguments) const {
        if (IsWanted(level, source))
            Write(level, entity, Engine::Format(format, arguments...), source);
    }

    bool IsWanted(Engine::LogLevel level, const AEntityMessage* source) const;

private:
    static void Write(Engine::LogLevel level, const EntityId& entity, const std::string& text,
        const AEntityMessage* source);

    Engine::Ref<const EntitySystemSettings> _settings;
};

}
