#include "session/analytics/HurlonDeviceInfoExtractor.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

HurlonDeviceInfo HurlonDeviceInfoExtractor::Extract() const {
    // The members are filled, and the device asked, in this order.
    return {
        .platform = "ANDROID",
        .system = Ask("GetSystem"),
        .systemVersion = Ask("GetSystemVersion"),
        .manufacturer = Ask("GetManufacturer"),
        .deviceModel = Ask("GetDeviceModel"),
        .appVersion = Engine::Part<Engine::DeviceInfo>().AppVersion(),
        .sdkVersion = Ask("GetSdkVersion"),
        .vendorId = Ask("GetVendorId"),
        .advertisingId = Ask("GetAdvertisingId"),
        .pushToken = Ask("GetPushToken"),
        .cloudId = Ask("GetCloudId"),
        .carrierId = Ask("GetCarrierId"),
        .timezone = Ask("GetTimeZone"),
        .language = Ask("GetLanguage"),
        .country = Ask("GetCountry"),
        .deviceId = Ask("GetDeviceId"),
    };
}

}
