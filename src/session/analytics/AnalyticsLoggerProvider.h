#pragma once

#include "foundation/analytics/AnalyticsProviders.h"

#include <mutex>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// What events say about the player.
struct PlayerAccount {
    // Empty if nobody is signed in.
    std::string UserId;
    // Whether the player has signed in by e-mail or with a games account, not as a guest.
    bool IsLoggedIn = false;
};

// Gives the analytics the loggers, the default parameters and the data about app, device and player. After
// Init it can be used on any thread.
class AnalyticsLoggerProvider final : public Engine::Counted,
                                      public Vostra::VXCore::Analytics::AnalyticsLoggersProviderBase,
                                      public Vostra::VXCore::Analytics::IAnalyticsAppInfoProvider,
                                      public Vostra::VXCore::Analytics::IAnalyticsPlatformInfoProvider,
                                      public Vostra::VXCore::Analytics::IAnalyticsDefaultParametersProvider {
public:
    using AppInfoProvider = Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsAppInfoProvider>;
    using PlatformInfoProvider = Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsPlatformInfoProvider>;

    // The function is called on the main thread for each event.
    explicit AnalyticsLoggerProvider(Engine::Callback<PlayerAccount()> currentAccount)
        : _currentAccount(std::move(currentAccount)) {}

    // Reads the data about app and device at the first call.
    Engine::Task<> Init() override;

    void Init(AppInfoProvider, PlatformInfoProvider) override {}

    std::vector<Engine::Ref<Vostra::VXCore::Analytics::IAnalyticsLogger>> GetLoggersList() override;
    Vostra::VXCore::Analytics::AnalyticsAppInfo GetAppInfo() override;
    Vostra::VXCore::Analytics::AnalyticsPlatformInfo GetPlatformInfo() override;
    Engine::OrderedMap<Vostra::VXCore::Analytics::DefaultEventsTypes, int>
    GetDefaultEventsRevision() override;
    Vostra::VXCore::Analytics::AnalyticsParameters GetDefaultParameters() override;

    // Passes the user's id to the analytics SDK and to the backend platform.
    static void SetUserId(const std::string& userId);

private:
    const Engine::Callback<PlayerAccount()> _currentAccount;
    std::mutex _lock;
    std::optional<Vostra::VXCore::Analytics::AnalyticsAppInfo> _appInfo;
    std::optional<Vostra::VXCore::Analytics::AnalyticsPlatformInfo> _platformInfo;
};

}
