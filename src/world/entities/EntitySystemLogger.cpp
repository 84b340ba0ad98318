#include "world/entities/EntitySystemLogger.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using Engine::LogLevel;

bool EntitySystemLogger::IsWanted(LogLevel level, const AEntityMessage* source) const {
    const std::vector<LogLevel>& ignored = _settings->IgnoreLogTypes;
    if (std::ranges::find(ignored, level) != ignored.end())
        return false;
    return level != LogLevel::Info || !source ||
           std::ranges::find(_settings->IgnoreProcessing, source->GetComponentType()) ==
               _settings->IgnoreProcessing.end();
}

void EntitySystemLogger::Write(
    LogLevel level, const EntityId& entity, const std::string& text, const AEntityMessage* source) {
    std::string line = "[Entity " + entity.ToString() + "] " + text;
    if (source)
        line += "<b>Message Source</b>\n" + source->SourceStackTrace() + "\n========";
    Engine::Log::Write(level, line);
}

}
