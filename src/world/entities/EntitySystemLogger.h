#pragma once

#include "engine/values/Format.h"
#include "world/entities/AEntityMessage.h"
#include "world/entities/EntitySystemSettings.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Logs what happens to entities. It is called thousands of times a second, so lines that are not wanted are
// not even formatted.
class EntitySystemLogger {
public:
    explicit EntitySystemLogger(Engine::Ref<const EntitySystemSettings> settings)
        : _settings(std::move(settings)) {}

    const EntitySystemSettings& Settings() const { return *_settings; }

    // The arguments fill the format's placeholders. The source is the message that the line is about, or
    // none.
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
