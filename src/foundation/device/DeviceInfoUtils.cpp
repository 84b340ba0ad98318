#include "foundation/device/DeviceInfoUtils.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/values/Format.h"

#include <cmath>

namespace Vostra::VXCore::Utils::DeviceInfoUtils {

float DeviceInfoUtils::DeviceDiagonalSizeInInches() {
    const auto& device = Engine::Part<Engine::DeviceInfo>();
    const float inches = std::hypot(static_cast<float>(device.ScreenWidth()) / device.ScreenDensity(),
        static_cast<float>(device.ScreenHeight()) / device.ScreenDensity());
    Engine::Log::Info("Getting device inches: " + Engine::ToText(inches));
    return inches;
}

DeviceInfoUtils::DeviceTypeEnum DeviceInfoUtils::GetDeviceType() {
    constexpr float LargestPhoneInInches = 6.5F;
    if (Engine::Part<Engine::DeviceInfo>().ScreenDensity() == 0)
        return DeviceTypeEnum::Unknown;
    return DeviceDiagonalSizeInInches() > LargestPhoneInInches ? DeviceTypeEnum::Tablet
                                                               : DeviceTypeEnum::Phone;
}

}
