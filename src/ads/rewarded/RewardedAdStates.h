#pragma once

#include "ads/machine/AdState.h"
#include "ads/rewarded/RewardedAdStateContext.h"
#include "engine/tasks/Cancellation.h"

namespace QLCore::Ads::AdTypes::RewardedAds::States {

// Base of the states of the RewardedAdStateMachine.
class RewardedAdState : public Base::AdState<RewardedAdStateContext> {
public:
    explicit RewardedAdState(Engine::Ref<RewardedAdStateContext> context)
        : AdState(std::move(context), "Rewarded") {}
};

// No ad is requested. The provider may still load one by itself.
class RewardedAdIdleState final : public RewardedAdState {
public:
    using RewardedAdState::RewardedAdState;
    void OnEnter() override;

private:
    void OnRewardedVideoLoaded(RawAdData& data);
};

// Waits for the provider's ad, for a limited time.
class RewardedAdLoadingState : public RewardedAdState {
public:
    using RewardedAdState::RewardedAdState;
    void OnEnter() override;
    void OnExit() override;

protected:
    virtual void SetupOpportunity() { Context->CreateOpportunityId(); }

    virtual void OnRewardedVideoFailedEvent(RawAdData& data);

    // Reports the failure, and starts the delay before the next attempt.
    void GiveUp(RawAdData& data);

private:
    void OnRewardedVideoLoaded(RawAdData& data);
    void OnAvailabilityChanged(bool isAvailable);
    Engine::Task<> FailAfterTimeout(Engine::CancellationToken cancelled);

    Engine::CancellationSource _timeout;
};

// Waits for the fallback provider's ad, as part of the same ad opportunity.
class RewardedAdLoadingFallbackState final : public RewardedAdLoadingState {
public:
    using RewardedAdLoadingState::RewardedAdLoadingState;
    void OnEnter() override;

protected:
    void SetupOpportunity() override;

    void OnRewardedVideoFailedEvent(RawAdData& data) override { GiveUp(data); }
};

// An ad is ready, until it expires.
class RewardedAdLoadedState final : public RewardedAdState {
public:
    using RewardedAdState::RewardedAdState;
    void OnEnter() override;

private:
    void OnExpired() { Context->SendSignal(RewardedAdSignal::Expired); }

    void OnAvailabilityChanged(bool isAvailable);
};

// Waits after a failed load. The delay grows with each failure in a row.
class RewardedAdLoadingFailedDowntimeState final : public RewardedAdState {
public:
    using RewardedAdState::RewardedAdState;
    void OnEnter() override;
    void OnExit() override;

private:
    void OnAvailabilityChanged(bool isAvailable);
    Engine::Task<> EndAfter(float seconds, Engine::CancellationToken cancelled);

    Engine::CancellationSource _downtime;
};

// The ad is on the screen. If it is closed without a reward, the state waits a few seconds for it. The ad
// counts as closed when the state is left.
class RewardedAdShowingState final : public RewardedAdState {
public:
    using RewardedAdState::RewardedAdState;
    void OnEnter() override;
    void OnExit() override;

private:
    void OnClicked(RawAdData& data);
    void OnFailedToPlay(RawAdData& data);
    void OnReceivedReward(RawAdData& data);
    void OnClosed(RawAdData& data);
    void OnExpired();
    Engine::Task<> EndRewardWait(Engine::CancellationToken cancelled);

    Engine::CancellationSource _rewardWait;
};

}
