#pragma once

#include "session/device/DeviceInfoPlugin.h"
#include "session/device/HurlonDeviceInfo.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

// Collects the data about the device that accounts need. They are read again at each call.
class DeviceInfoManager final : public DeviceInfoPlugin {
public:
    HurlonDeviceInfo Extract() const;

    std::string GetLanguage() const { return CallGetter("GetLanguage"); }
};

}
