#pragma once

#include "ads/delegates/IQLAdLifecycleDelegate.h"
#include "ads/events/QLAdEvents.h"
#include "ads/machine/QLAdStateContext.h"
#include "ads/providers/RewardedAdProviderGroup.h"
#include "ads/rewarded/RewardedAdStateMachine.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using Base::IRewardedAdProvider;
using Delegates::ForcedProvider;
using Providers::RewardedAdProviderGroup;

// The data that the states of the rewarded-ad state machine share.
class RewardedAdStateContext final : public Base::QLAdStateContext {
public:
    RewardedAdStateContext(Engine::Ref<AdConfig> config, Engine::Ref<QLRewardedAdEvents> adEvents,
        Engine::Callback<void(RewardedAdSignal)> sendSignal,
        Engine::Ref<RewardedAdProviderGroup> providerGroup, Engine::Callback<ForcedProvider()> forceProvider,
        bool rewardedAdAvailabilityModeOn);

    const Engine::Ref<QLRewardedAdEvents> AdEvents;
    // Sends a signal to the state machine, which handles it inside the call.
    const Engine::Callback<void(RewardedAdSignal)> SendSignal;
    Engine::Ref<IRewardedAdProvider> AdProvider;
    // Whether providers load ads by themselves and report when one is available.
    const bool RewardedAdAvailabilityModeOn;
    // Whether the reward of the current show has been reported.
    bool ReceivedReward = false;
    // The ad that the player has closed while it still waits for its reward; otherwise none.
    Engine::Ref<RawAdData> ClosedAd;

    Engine::Ref<RawAdData> ConvertToRawAdData() const override;

    // Whether the fallback provider may be used at this number of failures.
    bool CanFallbackProvider() const;

    // Switches to the provider that the host forces, or else to the default one.
    void TrySwapToDefaultProvider();

    // Does nothing unless CanFallbackProvider is true.
    void SwapToFallbackProvider();

    bool IsOnFallbackProvider() const { return AdProvider == _providerGroup->Fallback; }

    bool IsADefaultProvider(const std::string& name) const {
        return _providerGroup->DefaultProviders.Contains(name);
    }

    bool IsFallbackProvider(const std::string& name) const {
        return _providerGroup->Fallback && _providerGroup->Fallback->Name() == name;
    }

    void ApplyToAllProviders(const Engine::Callback<void(Base::IAdProvider&)>& callback) override;

private:
    const Engine::Ref<RewardedAdProviderGroup> _providerGroup;
    const Engine::Callback<ForcedProvider()> _forceProvider;
};

}
