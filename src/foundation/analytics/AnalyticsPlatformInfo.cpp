#include "foundation/analytics/AnalyticsPlatformInfo.h"

#include "engine/values/Text.h"
#include "foundation/device/ConnectivityUtils.h"

namespace Vostra::VXCore::Analytics {

using Engine::ToLower;

AnalyticsPlatformInfo::AnalyticsPlatformInfo(
    Utils::DeviceInfoUtils::DeviceInfoUtils::DeviceTypeEnum deviceType, std::string_view deviceId,
    std::string_view timeZone, std::string_view manufacturer, std::string_view systemLocale,
    std::string_view platform, std::string_view systemOs, std::string_view systemOsVersion)
    : _deviceType(ToLower(Engine::ToText(deviceType)))
    , _deviceId(ToLower(deviceId))
    , _timeZone(ToLower(timeZone))
    , _manufacturer(ToLower(manufacturer))
    , _systemLocale(ToLower(systemLocale))
    , _platform(ToLower(platform))
    , _systemOsName(ToLower(systemOs))
    , _systemOsVersion(ToLower(systemOsVersion))
    , _internetStatus(ToLower(Engine::ToText(Utils::ConnectivityUtils::GetConnectivityStatus()))) {}

}
