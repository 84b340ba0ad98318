#include "session/device/DeviceInfoManager.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

HurlonDeviceInfo DeviceInfoManager::Extract() const {
    // The members are filled, and the device asked, in this order.
    return {
        .platform = "ANDROID",
        .system = Ask("GetSystem"),
        .systemVersion = Ask("GetSystemVersion"),
        .appVersion = Engine::Part<Engine::DeviceInfo>().AppVersion(),
        .pushToken = Ask("GetPushToken"),
        .timezone = Ask("GetTimeZone"),
        .language = GetLanguage(),
        .country = Ask("GetCountry"),
    };
}

}
