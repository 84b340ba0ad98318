#pragma once

#include "session/device/DeviceInfoPlugin.h"
#include "session/device/HurlonDeviceInfo.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

// What the device says of itself, asked anew each time.
class DeviceInfoManager final : public DeviceInfoPlugin {
public:
    HurlonDeviceInfo Extract() const;

    std::string GetLanguage() const { return Ask("GetLanguage"); }
};

}
