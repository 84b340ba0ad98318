#pragma once

#include "foundation/analytics/AnalyticsProviders.h"

namespace Vostra::VXCore::Analytics {

// The default parameters of a game that has no set of its own.
class DefaultParametersProvider final : public Engine::Counted, public IAnalyticsDefaultParametersProvider {
public:
    void Init(Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider) override;
    AnalyticsParameters GetDefaultParameters() override;

    // The app's custom parameters replace those of the app, but never those of the device.
    static AnalyticsParameters ParametersOf(
        const AnalyticsAppInfo& app, const AnalyticsPlatformInfo& platform);

private:
    Engine::Ref<IAnalyticsAppInfoProvider> _appInfoProvider;
    Engine::Ref<IAnalyticsPlatformInfoProvider> _platformInfoProvider;
};

}
