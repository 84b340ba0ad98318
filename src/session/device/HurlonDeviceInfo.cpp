#include "session/device/HurlonDeviceInfo.h"

#include "engine/values/Format.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

std::string HurlonDeviceInfo::ToString() const {
    return Engine::Format("platform: {0}, system: {1}, systemVersion: {2}, appVersion: {3}, timezone: {4}, "
                          "language: {5}, country: {6}, pushToken: {7}",
        platform, system, systemVersion, appVersion, timezone, language, country, pushToken);
}

}
