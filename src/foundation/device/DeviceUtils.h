#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils {

// The shape of the screen.
class DeviceUtils {
public:
    DeviceUtils() = delete;

    enum class ScreenAspect { iPad, iPhoneX, iPhone, ThreeOnTwo, TwoOnThree, NineOnSixteen };

    // The first class whose width-to-height ratio is near that of the screen, or ThreeOnTwo.
    static ScreenAspect GetAspectRatio();

    // Both as they were when the first of them was asked for.
    static bool IsTablet();
    static bool IsDesktop();

    static bool AspectRationWiderThan2();
};

}
