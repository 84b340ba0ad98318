#pragma once

#include "ads/events/QLAdEvents.h"
#include "ads/interstitial/InterstitialAdStateMachine.h"
#include "ads/machine/QLAdStateContext.h"

namespace QLCore::Ads::AdTypes::InterstitialAds {

using Base::IInterstitialAdProvider;

// The data that the states of the interstitial state machine share.
class InterstitialAdStateContext final : public Base::QLAdStateContext {
public:
    InterstitialAdStateContext(Engine::Ref<AdConfig> config, Engine::Ref<QLInterstitialAdEvents> adEvents,
        Engine::Callback<void(InterstitialAdSignal)> sendSignal,
        Engine::Ref<IInterstitialAdProvider> adProvider)
        : QLAdStateContext(std::move(config))
        , AdEvents(std::move(adEvents))
        , SendSignal(std::move(sendSignal))
        , AdProvider(std::move(adProvider)) {}

    const Engine::Ref<QLInterstitialAdEvents> AdEvents;
    // Sends a signal to the state machine, which handles it inside the call.
    const Engine::Callback<void(InterstitialAdSignal)> SendSignal;
    const Engine::Ref<IInterstitialAdProvider> AdProvider;

    void ApplyToAllProviders(const Engine::Callback<void(Base::IAdProvider&)>& callback) override {
        if (callback)
            callback(*AdProvider);
    }
};

}
