#pragma once

#include "foundation/analytics/AnalyticsProviders.h"
#include "foundation/device/PluginAndroid.h"

#include <mutex>

// The loggers that receive the game's events.
namespace Quenlow::Zimbary::Gameplay::Analytics {

using Vostra::VXCore::Analytics::AnalyticsParameters;
using Vostra::VXCore::Analytics::BaseAnalyticsEvent;
using Vostra::VXCore::Analytics::IAnalyticsLogger;

enum class LoggersMask { Hurlon = 1, AnalyticsSdk = 2 };

// Passes events to the backend platform's plug-in, with their own and the default parameters except the
// device's id.
class HurlonLoggerAndroid final : public Engine::Counted,
                                  public Vostra::VXCore::Utils::PluginUtils::PluginAndroid,
                                  public IAnalyticsLogger {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.analytics.hurlon.interfaces";
    static constexpr const char* ClassName = "HurlonLoggerPluginInterface";

    HurlonLoggerAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) override;

    // A mask for all events.
    int GetLoggerFlag() const override { return -1; }

    void SetUserId(const std::string& userId) const { CallStaticMethod("UpdateUserId", {userId}); }
};

// Passes the names of events to the analytics SDK. Events that come before the SDK is ready are sent together
// with the first one after that.
class AnalyticsSdkLogger final : public Engine::Counted, public IAnalyticsLogger {
public:
    void Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) override;

    int GetLoggerFlag() const override { return static_cast<int>(LoggersMask::AnalyticsSdk); }

private:
    std::mutex _lock;
    std::vector<std::string> _pending;
};

}
