#include "session/device/DeviceInfoManager.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::HurlonAuthentication::Scripts::DeviceInfo {

HurlonDeviceInfo DeviceInfoManager::Extract() const {
    // The calls to the device are made in this order.
    return {
        .platform = "ANDROID",
        .system = CallGetter("GetSystem"),
        .systemVersion = CallGetter("GetSystemVersion"),
        .appVersion = Engine::Part<Engine::DeviceInfo>().AppVersion(),
        .pushToken = CallGetter("GetPushToken"),
        .timezone = CallGetter("GetTimeZone"),
        .language = GetLanguage(),
        .country = CallGetter("GetCountry"),
    };
}

}
