/*
 * Declares the analytics' own device record and the plug-in class that fills it. The record is a
 * different type from the HurlonDeviceInfo in the accounts requests, so a change to one does not
 * reach the other.
 */
#pragma once

#include "session/device/DeviceInfoPlugin.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// The data about the device that the analytics use.
struct HurlonDeviceInfo {
    std::string platform;
    std::string system;
    std::string systemVersion;
    std::string manufacturer;
    std::string deviceModel;
    std::string appVersion;
    std::string sdkVersion;
    std::string vendorId;
    std::string advertisingId;
    std::string pushToken;
    std::string cloudId;
    std::string carrierId;
    std::string timezone;
    std::string language;
    std::string country;
    std::string deviceId;
};

class HurlonDeviceInfoExtractor final : public HurlonAuthentication::Scripts::DeviceInfo::DeviceInfoPlugin {
public:
    HurlonDeviceInfo Extract() const;
};

}
