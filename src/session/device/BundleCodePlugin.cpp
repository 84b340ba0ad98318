#include "session/device/BundleCodePlugin.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Plugins {

namespace {

struct BundleCode {
    std::string _code;
};

}

std::string BundleCodePlugin::Code() const {
    std::string& code = Engine::Part<BundleCode>()._code;
    if (code.empty()) {
        code = CallStaticMethod<std::string>("getBundleCode");
        Engine::Log::Info("Bundle code: " + code);
    }
    return code;
}

}
