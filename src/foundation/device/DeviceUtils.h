#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils {

// The screen's aspect ratio, and the kind of device.
class DeviceUtils {
public:
    DeviceUtils() = delete;

    enum class ScreenAspect { iPad, iPhoneX, iPhone, ThreeOnTwo, TwoOnThree, NineOnSixteen };

    // The first value whose ratio of width to height is close to that of the screen, or ThreeOnTwo.
    static ScreenAspect GetAspectRatio();

    // Both are determined at the first call of either and then cached.
    static bool IsTablet();
    static bool IsDesktop();

    static bool AspectRationWiderThan2();
};

}
