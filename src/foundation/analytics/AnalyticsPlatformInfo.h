#pragma once

#include "foundation/device/DeviceInfoUtils.h"

#include <string>

namespace Vostra::VXCore::Analytics {

// Information about the device for analytics events. All texts are converted to lower case.
class AnalyticsPlatformInfo {
public:
    AnalyticsPlatformInfo(Utils::DeviceInfoUtils::DeviceInfoUtils::DeviceTypeEnum deviceType,
        std::string_view deviceId, std::string_view timeZone, std::string_view manufacturer,
        std::string_view systemLocale, std::string_view platform, std::string_view systemOs,
        std::string_view systemOsVersion);

    const std::string& DeviceType() const { return _deviceType; }

    const std::string& DeviceId() const { return _deviceId; }

    const std::string& TimeZone() const { return _timeZone; }

    const std::string& Manufacturer() const { return _manufacturer; }

    const std::string& SystemLocale() const { return _systemLocale; }

    const std::string& Platform() const { return _platform; }

    const std::string& SystemOsName() const { return _systemOsName; }

    const std::string& SystemOsVersion() const { return _systemOsVersion; }

    // The kind of internet connection when the object was created.
    const std::string& InternetStatus() const { return _internetStatus; }

private:
    std::string _deviceType;
    std::string _deviceId;
    std::string _timeZone;
    std::string _manufacturer;
    std::string _systemLocale;
    std::string _platform;
    std::string _systemOsName;
    std::string _systemOsVersion;
    std::string _internetStatus;
};

}
