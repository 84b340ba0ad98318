#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils {

class AndroidUtils {
public:
    AndroidUtils() = delete;

    // Whether the app runs on a PC. Asks the device at each call.
    static bool IsAndroidPC();

    // Whether the device's processor is an x86.
    static bool IsAndroidX86Abi();
};

}
