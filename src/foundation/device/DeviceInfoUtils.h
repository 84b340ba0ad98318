#pragma once

namespace Vostra::VXCore::Utils::DeviceInfoUtils {

class DeviceInfoUtils {
public:
    DeviceInfoUtils() = delete;

    enum class DeviceTypeEnum { Unknown, Phone, Tablet, Desktop };

    static float DeviceDiagonalSizeInInches();

    // By the size of the screen; Unknown if the device does not tell its density.
    static DeviceTypeEnum GetDeviceType();
};

}
