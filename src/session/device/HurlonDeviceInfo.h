#pragma once

#include "engine/values/Json.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

// The data about the device that are sent to the backend platform with each sign-up and sign-in.
struct HurlonDeviceInfo {
    std::string platform;
    std::string system;
    std::string systemVersion;
    std::string appVersion;
    std::string pushToken;
    std::string timezone;
    std::string language;
    std::string country;

    std::string ToString() const;

    using Fields = Engine::JsonFields<&HurlonDeviceInfo::platform, &HurlonDeviceInfo::system,
        &HurlonDeviceInfo::systemVersion, &HurlonDeviceInfo::appVersion, &HurlonDeviceInfo::pushToken,
        &HurlonDeviceInfo::timezone, &HurlonDeviceInfo::language, &HurlonDeviceInfo::country>;
};

}
