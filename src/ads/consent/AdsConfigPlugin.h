#pragma once

#include "foundation/device/PluginAndroid.h"

namespace QLCore::Ads::Plugins {

// What the platform's ad networks are told directly.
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
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.ads.interfaces";
    static constexpr const char* ClassName = "AdsConfigPluginInterface";

    AdsConfigAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void SetHasUserConsent(bool hasConsent) override { CallStaticMethod("SetHasUserConsent", {hasConsent}); }

    void SetMixedAudience(bool isUnderAge) override { CallStaticMethod("SetMixedAudience", {isUnderAge}); }
};

// Makes the plug-in as the running platform has it.
class AdsConfigFactory {
public:
    AdsConfigFactory() = delete;

    static Engine::Ref<IAdsConfig> CreateAdsConfig() { return Engine::Make<AdsConfigAndroid>(); }
};

}
