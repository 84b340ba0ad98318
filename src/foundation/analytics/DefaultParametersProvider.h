#pragma once

#include "foundation/analytics/AnalyticsProviders.h"

namespace Vostra::VXCore::Analytics {

// Provides the default parameters for games without a provider of their own.
class DefaultParametersProvider final : public Engine::Counted, public IAnalyticsDefaultParametersProvider {
public:
    void Init(Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
        Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider) override;
    AnalyticsParameters GetDefaultParameters() override;

    // CustomDefaultParameters replace parameters of the app, but not those of the device.
    static AnalyticsParameters ParametersOf(
        const AnalyticsAppInfo& app, const AnalyticsPlatformInfo& platform);

private:
    Engine::Ref<IAnalyticsAppInfoProvider> _appInfoProvider;
    Engine::Ref<IAnalyticsPlatformInfoProvider> _platformInfoProvider;
};

}
