#include "foundation/analytics/DefaultParametersProvider.h"

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/EventDefaultParametersName.h"
#include "foundation/helpers/CollectionExtensions.h"

namespace Vostra::VXCore::Analytics {

void DefaultParametersProvider::Init(Engine::Ref<IAnalyticsAppInfoProvider> appInfoProvider,
    Engine::Ref<IAnalyticsPlatformInfoProvider> platformInfoProvider) {
    _appInfoProvider = std::move(appInfoProvider);
    _platformInfoProvider = std::move(platformInfoProvider);
}

AnalyticsParameters DefaultParametersProvider::GetDefaultParameters() {
    return ParametersOf(_appInfoProvider->GetAppInfo(), _platformInfoProvider->GetPlatformInfo());
}

AnalyticsParameters DefaultParametersProvider::ParametersOf(
    const AnalyticsAppInfo& app, const AnalyticsPlatformInfo& platform) {
    using namespace EventDefaultParametersName;
    const auto integer = &AnalyticsExtensions::IntToParameterString;
    AnalyticsParameters parameters = {
        {CurrentScreen, app.CurrentScreen()},
        {PreviousScreen, app.PreviousScreen()},
        {SourceAppMarket, app.SourceAppMarket()},
        {UserId, app.UserId},
        {CumulativePurchases, integer(app.CumulativePurchases)},
        {MediaNetwork, app.MediaNetwork()},
        {ActiveSubscriptionSku, app.ActiveSubscriptionSku()},
        {ActiveSubscriptionPeriod, integer(app.ActiveSubscriptionPeriod())},
        {AppVersion, app.AppVersion()},
        {AppLocale, app.AppLocale()},
        {IsLoggedIn, AnalyticsExtensions::BooleanToParameterString(app.IsLoggedIn)},
        {CreatedAt, app.CreatedAt()},
        {UserGroup, app.UserGroup},
        {SubscriptionStatus, app.SubscriptionStatus()},
        {ProgressionLevel, integer(app.ProgressionLevel())},
        {NumberOfFriendsInRoom, integer(app.NumberOfFriendsInRoom())},
    };
    Utils::Extensions::Merge(parameters, app.CustomDefaultParameters);
    const AnalyticsParameters device = {
        {Timezone, platform.TimeZone()},
        {Manufacturer, platform.Manufacturer()},
        {SystemLocale, platform.SystemLocale()},
        {Platform, platform.Platform()},
        {SystemOSName, platform.SystemOsName()},
        {SystemOSVersion, platform.SystemOsVersion()},
        {InternetStatus, platform.InternetStatus()},
        {DeviceType, platform.DeviceType()},
        {DeviceId, platform.DeviceId()},
    };
    Utils::Extensions::Merge(parameters, device);
    return parameters;
}

}
