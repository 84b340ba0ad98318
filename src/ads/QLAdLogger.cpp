#include "ads/QLAdLogger.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/values/Format.h"

namespace QLCore::Ads {

using Engine::LogLevel;

namespace {

struct Level {
    QLAdLogLevel Current = QLAdLogLevel::Verbose;
};

struct Style {
    const char* Color;
    LogLevel Level;
};

Style StyleOf(QLAdLogType type) {
    switch (type) {
    case QLAdLogType::Warning:
        return {"ebe549", LogLevel::Warning};
    case QLAdLogType::Exception:
        return {"ed1c24", LogLevel::Error};
    case QLAdLogType::Info:
        return {"e3e6e5", LogLevel::Info};
    case QLAdLogType::Test:
        return {"5fa8c9", LogLevel::Info};
    }
    throw Engine::ArgumentOutOfRangeError("type");
}

}

QLAdLogLevel QLAdLogger::CurrentLevel() {
    return Engine::Part<Level>().Current;
}

void QLAdLogger::SetCurrentLevel(QLAdLogLevel level) {
    Engine::Part<Level>().Current = level;
}

void QLAdLogger::LogAd(QLAdLogType type, const std::string& message, const std::string& tag) {
    const QLAdLogLevel level = CurrentLevel();
    if (level == QLAdLogLevel::None || (level == QLAdLogLevel::Exception && type != QLAdLogType::Exception))
        return;
    const Style style = StyleOf(type);
    Engine::Log::Write(style.Level,
        Engine::Format("<b><color=#ee3d8a>[QLCore - Ads]</color></b> <color=#e3e6e5>[{0}]</color> "
                       "<color=#{1}>{2}</color>",
            tag, style.Color, message));
}

}
