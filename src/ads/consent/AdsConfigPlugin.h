/*
 * Passes the consent and age flags to static methods of a Java class through the Android plug-in
 * base. Callers get the object from the factory as an IAdsConfig, so they depend on neither the
 * Java names nor the bridge.
 */
#pragma once

#include "foundation/device/PluginAndroid.h"

namespace QLCore::Ads::Plugins {

// Settings that are passed directly to the platform's ad networks.
class IAdsConfig {
public:
    virtual ~IAdsConfig() = default;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void SetMixedAudience(bool isUnderAge) = 0;
};

class AdsConfigAndroid final : public Engine::Counted,
                               public IAdsConfig,
                               private Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    // The package, class and method names are plain text to the compiler, so a rename on the Java
    // side has to be repeated here by hand.
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.ads.interfaces";
    static constexpr const char* ClassName = "AdsConfigPluginInterface";

    AdsConfigAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void SetHasUserConsent(bool hasConsent) override { CallStaticMethod("SetHasUserConsent", {hasConsent}); }

    void SetMixedAudience(bool isUnderAge) override { CallStaticMethod("SetMixedAudience", {isUnderAge}); }
};

// Creates the plug-in of the running platform.
class AdsConfigFactory {
public:
    AdsConfigFactory() = delete;

    static Engine::Ref<IAdsConfig> CreateAdsConfig() { return Engine::Make<AdsConfigAndroid>(); }
};

}
