#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils {

class AndroidUtils {
public:
    AndroidUtils() = delete;

    // Whether the app runs on a PC. Queries the device at each call.
    static bool IsAndroidPC();

    // Whether the device has an x86 processor.
    static bool IsAndroidX86Abi();
};

}
