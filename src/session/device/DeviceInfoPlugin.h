#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

// Asks the backend platform's plug-in about the device.
class DeviceInfoPlugin : public Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.analytics.hurlon.interfaces";
    static constexpr const char* ClassName = "HurlonDeviceInfoExtractorPluginInterface";

protected:
    DeviceInfoPlugin()
        : PluginAndroid(PackageName, ClassName) {}

    // "Unknown" if the device says nothing.
    std::string Ask(const std::string& method) const {
        const auto answer = CallStaticMethod<std::string>(method);
        return answer.empty() ? "Unknown" : answer;
    }
};

}
