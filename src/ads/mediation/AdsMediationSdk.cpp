/*
 * Keeps the one SDK object that the ad providers and the mediator adapter share through
 * Instance().
 */
#include "ads/mediation/AdsMediationSdk.h"

#include "engine/core/Runtime.h"

namespace AdsMediationIntegration {

namespace {

struct SdkInUse {
    Engine::Ref<AdsMediationSdk> Sdk;
};

}

AdsMediationSdk& AdsMediationSdk::Instance() {
    const Engine::Ref<AdsMediationSdk>& sdk = Engine::Part<SdkInUse>().Sdk;
    if (!sdk)
        throw Engine::InvalidOperationError("There is no ads-mediation SDK.");
    return *sdk;
}

// Replaces the SDK set before. After a null argument, Instance() throws.
void AdsMediationSdk::Use(Engine::Ref<AdsMediationSdk> sdk) {
    Engine::Part<SdkInUse>().Sdk = std::move(sdk);
}

}
