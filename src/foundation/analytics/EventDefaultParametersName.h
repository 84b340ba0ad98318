#pragma once

// The names of the default parameters of all events.
namespace Vostra::VXCore::Analytics::EventDefaultParametersName {

inline constexpr const char* CurrentScreen = "currentScreen";
inline constexpr const char* PreviousScreen = "previousScreen";
inline constexpr const char* SourceAppMarket = "sourceAppMarket";
inline constexpr const char* UserId = "userId";
inline constexpr const char* CumulativePurchases = "cumulativePurchases";
inline constexpr const char* MediaNetwork = "mediaNetwork";
inline constexpr const char* ActiveSubscriptionSku = "activeSubscriptionSku";
inline constexpr const char* ActiveSubscriptionPeriod = "activeSubscriptionPeriod";
inline constexpr const char* AppVersion = "appVersion";
inline constexpr const char* AppLocale = "appLocale";
inline constexpr const char* IsLoggedIn = "isLoggedIn";
inline constexpr const char* CreatedAt = "createdAt";
inline constexpr const char* UserGroup = "userGroup";
inline constexpr const char* SubscriptionStatus = "subscriptionStatus";
inline constexpr const char* ProgressionLevel = "progressionLevel";
inline constexpr const char* NumberOfFriendsInRoom = "numberOfFriendsInRoom";
inline constexpr const char* Timezone = "timezone";
inline constexpr const char* Manufacturer = "manufacturer";
inline constexpr const char* SystemLocale = "systemLocale";
inline constexpr const char* Platform = "platform";
inline constexpr const char* SystemOSName = "systemOsName";
inline constexpr const char* SystemOSVersion = "systemOsVersion";
inline constexpr const char* InternetStatus = "internetStatus";
inline constexpr const char* DeviceType = "deviceType";
inline constexpr const char* DeviceId = "deviceId";

}
