#include "foundation/device/DeviceUtils.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

#include <array>
#include <cmath>

namespace Quenlow::Zimbary::Gameplay::Utils {

namespace {

using enum DeviceUtils::ScreenAspect;

struct AspectRatio {
    // Width divided by height, in hundredths.
    int Ratio;
    DeviceUtils::ScreenAspect Aspect;
};

// The first match counts, because some ratios are close to each other.
constexpr std::array _aspectRatioList = {AspectRatio{56, NineOnSixteen}, AspectRatio{67, TwoOnThree},
    AspectRatio{133, iPad}, AspectRatio{150, ThreeOnTwo}, AspectRatio{177, iPhone},
    AspectRatio{216, iPhoneX}};
constexpr int LargestDifference = 15;

float WidthToHeight() {
    const auto& device = Engine::Part<Engine::DeviceInfo>();
    return static_cast<float>(device.ScreenWidth()) / static_cast<float>(device.ScreenHeight());
}

struct DeviceKind {
    DeviceKind() {
        constexpr float SmallestTabletInInches = 7;
        const auto& device = Engine::Part<Engine::DeviceInfo>();
        if (device.ScreenDensity() != 0) {
            const float pixels = std::hypot(
                static_cast<float>(device.ScreenWidth()), static_cast<float>(device.ScreenHeight()));
            _isTablet = pixels / device.ScreenDensity() >= SmallestTabletInInches;
            return;
        }
        const DeviceUtils::ScreenAspect aspect = DeviceUtils::GetAspectRatio();
        _isTablet = aspect != iPhone && aspect != iPhoneX;
    }

    bool _isTablet = false;
    bool _isDesktop = false;
};

}

DeviceUtils::ScreenAspect DeviceUtils::GetAspectRatio() {
    const int ratio = static_cast<int>(Engine::RoundHalfToEven(WidthToHeight() * 100));
    for (const AspectRatio& candidate : _aspectRatioList) {
        if (std::abs(candidate.Ratio - ratio) <= LargestDifference)
            return candidate.Aspect;
    }
    return ThreeOnTwo;
}

bool DeviceUtils::IsTablet() {
    return Engine::Part<DeviceKind>()._isTablet;
}

bool DeviceUtils::IsDesktop() {
    return Engine::Part<DeviceKind>()._isDesktop;
}

bool DeviceUtils::AspectRationWiderThan2() {
    return WidthToHeight() >= 1.85F;
}

}
