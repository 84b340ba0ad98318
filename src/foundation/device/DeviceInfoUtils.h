#pragma once

namespace Vostra::VXCore::Utils::DeviceInfoUtils {

class DeviceInfoUtils {
public:
    DeviceInfoUtils() = delete;

    enum class DeviceTypeEnum { Unknown, Phone, Tablet, Desktop };

    static float DeviceDiagonalSizeInInches();

    // Determined by the size of the screen; Unknown if the screen density is unknown.
    static DeviceTypeEnum GetDeviceType();
};

}
