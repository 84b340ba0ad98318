#pragma once

#include "engine/values/Format.h"

namespace Vostra::VXCore::Analytics {

// Converts numbers and flags to the text that the loggers expect in parameters. Texts and names of
// enumerators need no conversion.
class AnalyticsExtensions {
public:
    AnalyticsExtensions() = delete;

    static std::string IntToParameterString(std::int32_t value) { return "Integer:" + Engine::ToText(value); }

    static std::string LongToParameterString(std::int64_t value) { return "Long:" + Engine::ToText(value); }

    static std::string BooleanToParameterString(bool value) { return "Boolean:" + Engine::ToText(value); }

    static std::string FloatToParameterString(float value) { return "Double:" + Engine::ToText(value); }

    static std::string DoubleToParameterString(double value) { return "Double:" + Engine::ToText(value); }
};

}
