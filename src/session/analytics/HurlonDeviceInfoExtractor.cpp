/*
 * Fills the record with one plug-in call for each value, except for the fixed platform and the app
 * version, which comes from the engine.
 */
#include "session/analytics/HurlonDeviceInfoExtractor.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// Designated initialisers must follow the order in which the struct declares its members, so that
// order also fixes the order of the calls. A member that is added to the struct but not here stays
// empty.
HurlonDeviceInfo HurlonDeviceInfoExtractor::Extract() const {
    // The calls to the device are made in this order.
    return {
        .platform = "ANDROID",
        .system = CallGetter("GetSystem"),
        .systemVersion = CallGetter("GetSystemVersion"),
        .manufacturer = CallGetter("GetManufacturer"),
        .deviceModel = CallGetter("GetDeviceModel"),
        .appVersion = Engine::Part<Engine::DeviceInfo>().AppVersion(),
        .sdkVersion = CallGetter("GetSdkVersion"),
        .vendorId = CallGetter("GetVendorId"),
        .advertisingId = CallGetter("GetAdvertisingId"),
        .pushToken = CallGetter("GetPushToken"),
        .cloudId = CallGetter("GetCloudId"),
        .carrierId = CallGetter("GetCarrierId"),
        .timezone = CallGetter("GetTimeZone"),
        .language = CallGetter("GetLanguage"),
        .country = CallGetter("GetCountry"),
        .deviceId = CallGetter("GetDeviceId"),
    };
}

}
