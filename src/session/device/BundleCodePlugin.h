#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Quenlow::Zimbary::Plugins {

// Tells which build of the app this is.
class BundleCodePlugin final : public Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.app.interfaces";
    static constexpr const char* ClassName = "AppPluginInterface";

    BundleCodePlugin()
        : PluginAndroid(PackageName, ClassName) {}

    // Asks the plug-in until it has answered once in this run.
    std::string Code() const;
};

}
