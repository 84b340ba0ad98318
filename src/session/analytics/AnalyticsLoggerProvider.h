#pragma once

#include "foundation/analytics/AnalyticsProviders.h"

#include <mutex>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// Who plays, as far as events tell it.
struct PlayerAccount {
    // Empty for nobody.
    std::string UserId;
    // By e-mail or with the games platform, not as a guest.
    bool IsLoggedIn = false;
};

// Everything that the analytics need from this game. Any thread, once it has been initialised.
class AnalyticsLoggerProvider final : public Engine::Counted,
                                      public Vostra::VXCore::Analytics::AnalyticsLoggersProviderBase,
                                      public Vostra::VXCore::Analytics::IAnalyticsAppInfoProvider,
                                      public Vostra::VXCore::Analytics::IAnalyticsPlatformInfoProvider,
                                      public Vostra::VXCore::Analytics::IAnalyticsDefaultParametersProvider {
public:
    using AppInfoProvider = Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsAppInfoProvider>;
    using PlatformInfoProvider = Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsPlatformInfoProvider>;

    // The function is asked on the main thread, again for each event.
    explicit AnalyticsLoggerProvider(Engine::Callback<PlayerAccount()> currentAccount)
        : _currentAccount(std::move(currentAccount)) {}

    // Finds out about app and device, the first time.
    Engine::Task<> Init() override;

    void Init(AppInfoProvider, PlatformInfoProvider) override {}

    std::vector<Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsLogger>> GetLoggersList() override;
    Vostra::VXCore::Analytics::AnalyticsAppInfo GetAppInfo() override;
    Vostra::VXCore::Analytics::AnalyticsPlatformInfo GetPlatformInfo() override;
    Engine::OrderedMap<Vostra::VXCore::Analytics::DefaultEventsTypes, int>
    GetDefaultEventsRevision() override;
    Vostra::VXCore::Analytics::AnalyticsParameters GetDefaultParameters() override;

    // Tells the SDK and the backend platform who plays.
    static void SetUserId(const std::string& userId);

private:
    const Engine::Callback<PlayerAccount()> _currentAccount;
    std::mutex _lock;
    std::optional<Vostra::VXCore::Analytics::AnalyticsAppInfo> _appInfo;
    std::optional<Vostra::VXCore::Analytics::AnalyticsPlatformInfo> _platformInfo;
};

}
