#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Quenlow::Zimbary::Plugins {

// Reads the app's build code from the platform.
class BundleCodePlugin final : public Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.app.interfaces";
    static constexpr const char* ClassName = "BundleCodePluginInterface";

    BundleCodePlugin()
        : PluginAndroid(PackageName, ClassName) {}

    // The build code. It is read from the plug-in only once in each run.
    std::string Code() const;
};

}
