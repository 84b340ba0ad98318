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

// What the states of the rewarded machine share.
class RewardedAdStateContext final : public Base::QLAdStateContext {
public:
    RewardedAdStateContext(Engine::Ref<AdConfig> config, Engine::Ref<QLRewardedAdEvents> adEvents,
        Engine::Callback<void(RewardedAdSignal)> sendSignal,
        Engine::Ref<RewardedAdProviderGroup> providerGroup, Engine::Callback<ForcedProvider()> forceProvider,
        bool rewardedAdAvailabilityModeOn);

    const Engine::Ref<QLRewardedAdEvents> AdEvents;
    // Handled inside the call.
    const Engine::Callback<void(RewardedAdSignal)> SendSignal;
    Engine::Ref<IRewardedAdProvider> AdProvider;
    // Providers load by themselves, and tell when an ad is there.
    const bool RewardedAdAvailabilityModeOn;
    // Whether the reward of the present show has been told.
    bool ReceivedReward = false;

    Engine::Ref<RawAdData> ConvertToRawAdData() const override;

    // Whether it has come to the fallback's turn.
    bool CanFallbackProvider() const;

    // Takes the provider that the host forces, or else the default.
    void TrySwapToDefaultProvider();

    // Does nothing before the fallback's turn.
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
