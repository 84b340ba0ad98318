/*
 * Collects the app and platform data once and combines it with the current account whenever an
 * event needs default parameters. Init fills the two optionals, GetAppInfo refreshes the account
 * in the stored app data, and GetDefaultParameters builds on both getters. Init must come first,
 * because the getters throw std::bad_optional_access on an empty optional. _lock guards both
 * optionals, and callers get copies.
 */
#include "session/analytics/AnalyticsLoggerProvider.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "foundation/analytics/DefaultParametersProvider.h"
#include "foundation/analytics/EventDefaultParametersName.h"
#include "session/analytics/AnalyticsLoggers.h"
#include "session/analytics/AnalyticsSdkManager.h"
#include "session/analytics/HurlonDeviceInfoExtractor.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

using namespace Vostra::VXCore::Analytics;
using Vostra::VXCore::Utils::DeviceInfoUtils::DeviceInfoUtils;

// A repeated call keeps what is stored, including the account that GetAppInfo has written. Nothing
// is awaited, so the lock is never held across a suspension.
Engine::Task<> AnalyticsLoggerProvider::Init() {
    const std::lock_guard lock(_lock);
    if (!_appInfo) {
        const std::string& version = Engine::Part<Engine::DeviceInfo>().AppVersion();
        _appInfo.emplace("", "", AnalyticsAppInfo::MarketType::GooglePlay, "", 0, "None", false, "", -1,
            version, "br", false, "", "", "", -1, 0);
    }
    if (!_platformInfo) {
        // Runs the extractor's calls to the device plug-in, so the first Init belongs on the main
        // thread.
        const HurlonDeviceInfo device = HurlonDeviceInfoExtractor().Extract();
        _platformInfo.emplace(DeviceInfoUtils::GetDeviceType(), device.deviceId, device.timezone,
            device.manufacturer, device.language, device.platform, device.system, device.systemVersion);
    }
    return Engine::CompletedTask();
}

// Each call makes new loggers. AnalyticsSdkLogger keeps its waiting events in itself, so they are
// sent later only if the caller goes on using the same list.
std::vector<Engine::Ref<IAnalyticsLogger>> AnalyticsLoggerProvider::GetLoggersList() {
    return {Engine::Make<HurlonLoggerAndroid>(), Engine::Make<AnalyticsSdkLogger>()};
}

AnalyticsAppInfo AnalyticsLoggerProvider::GetAppInfo() {
    // Other threads use the account of the latest event of the main thread.
    std::optional<PlayerAccount> account;
    // The callback runs before the lock is taken: _lock is not recursive, so a callback that came
    // back to this provider would otherwise deadlock.
    if (Engine::IsMainThread())
        account = _currentAccount();
    const std::lock_guard lock(_lock);
    AnalyticsAppInfo& info = _appInfo.value();
    // Without an account the stored one stays: after a main-thread event for user "7", an event on
    // a worker thread also reports "7".
    if (account) {
        info.UserId = account->UserId;
        info.IsLoggedIn = account->IsLoggedIn;
    }
    info.UserGroup = "local";
    return info;
}

AnalyticsPlatformInfo AnalyticsLoggerProvider::GetPlatformInfo() {
    const std::lock_guard lock(_lock);
    return _platformInfo.value();
}

Engine::OrderedMap<DefaultEventsTypes, int> AnalyticsLoggerProvider::GetDefaultEventsRevision() {
    return {
        {DefaultEventsTypes::LinkCredentialsEvent, 0},
        {DefaultEventsTypes::MediaAttributionEvent, 0},
        {DefaultEventsTypes::SignOutEvent, 0},
        {DefaultEventsTypes::SignUpEvent, 3},
        {DefaultEventsTypes::TransactionEvent, 1},
    };
}

AnalyticsParameters AnalyticsLoggerProvider::GetDefaultParameters() {
    using namespace EventDefaultParametersName;
    // Each getter takes and releases _lock by itself, so this method must not hold it.
    AnalyticsParameters parameters = DefaultParametersProvider::ParametersOf(GetAppInfo(), GetPlatformInfo());
    // The game has no values for these parameters.
    for (const char* name : {SubscriptionStatus, ProgressionLevel, NumberOfFriendsInRoom})
        parameters.Remove(name);
    return parameters;
}

// Call this on the main thread: unlike Track, the plug-in logger's SetUserId does not switch
// threads. A temporary logger is enough, as the id goes straight to a static plug-in method.
void AnalyticsLoggerProvider::SetUserId(const std::string& userId) {
    const auto manager = AnalyticsSdkManager::Instance();
    if (!manager->CantUseAnalyticsSdk())
        manager->Sdk().SetUserId(userId);
    Engine::Make<HurlonLoggerAndroid>()->SetUserId(userId);
}

}
