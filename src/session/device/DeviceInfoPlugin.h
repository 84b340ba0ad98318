#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

// Reads data about the device from the backend platform's plug-in.
class DeviceInfoPlugin : public Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.analytics.hurlon.interfaces";
    static constexpr const char* ClassName = "HurlonDeviceInfoExtractorPluginInterface";

protected:
    DeviceInfoPlugin()
        : PluginAndroid(PackageName, ClassName) {}

    // Calls a method without arguments. Gives "Unknown" if the answer is empty.
    std::string CallGetter(const std::string& method) const {
        const auto answer = CallStaticMethod<std::string>(method);
        return answer.empty() ? "Unknown" : answer;
    }
};

}
