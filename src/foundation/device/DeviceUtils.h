#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils {

// The screen's aspect ratio, and the kind of device.
class DeviceUtils {
public:
    DeviceUtils() = delete;

    enum class ScreenAspect { iPad, iPhoneX, iPhone, ThreeOnTwo, TwoOnThree, NineOnSixteen };

    // The first value whose ratio of width to height is close to that of the screen, or ThreeOnTwo.
    static ScreenAspect GetAspectRatio();

    // Determined at the first call and then cached.
    static bool IsTablet();
    // Determined at the first call and then cached.
    static bool IsDesktop();

    static bool AspectRationWiderThan2();
};

}
