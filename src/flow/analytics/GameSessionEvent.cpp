#include "flow/analytics/GameSessionEvent.h"

#include "engine/values/Text.h"
#include "engine/values/TypeName.h"
#include "foundation/analytics/AnalyticsExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

using Vostra::VXCore::Analytics::AnalyticsExtensions;

namespace {

constexpr int BinWidth = 5;

std::string ParameterOf(Minimap::Locations location) {
    return Engine::ToLower(Engine::EnumeratorName(location));
}

}

GameSessionEvent::GameSessionEvent() {
    Stopwatch.Start();
    for (const auto& location : Engine::EnumeratorsOf<Locations>())
        Parameters.Set(ParameterOf(location.Value), AnalyticsExtensions::LongToParameterString(0));
}

void GameSessionEvent::UpdateFPSHistogram(int fps) {
    if (fps >= 0)
        ++_fpsBins[std::min(static_cast<std::size_t>(fps / BinWidth), _fpsBins.size() - 1)];
}

void GameSessionEvent::Finish() {
    Stopwatch.Stop();
    Parameters.Set("elapsedTime", AnalyticsExtensions::FloatToParameterString(
                                      static_cast<float>(std::floor(Stopwatch.Elapsed() * 1000)) / 1000));
    for (std::size_t bin = 0; bin < _fpsBins.size(); ++bin)
        Parameters.Set(fmt::format("fpsBin{}to{}", bin * BinWidth, (bin + 1) * BinWidth),
            AnalyticsExtensions::LongToParameterString(_fpsBins[bin]));
    Parameters.Set("theme", AnalyticsExtensions::IntToParameterString(_serverThemeId));
    for (const auto& [location, seconds] : _locations)
        Parameters.Set(ParameterOf(location), AnalyticsExtensions::LongToParameterString(seconds));
}

}
