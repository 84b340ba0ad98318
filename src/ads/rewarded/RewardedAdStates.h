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

// Nothing is asked for. An ad may still come by itself.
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

    // Tells of the failure, and waits before there is another try.
    void GiveUp(RawAdData& data);

private:
    void OnRewardedVideoLoaded(RawAdData& data);
    void OnAvailabilityChanged(bool isAvailable);
    Engine::Task<> FailAfterTimeout(Engine::CancellationToken cancelled);

    Engine::CancellationSource _timeout;
};

// The same with the fallback's ad, as a part of the same opportunity.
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

// After a failed load: the longer, the more have failed in a row.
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

// The ad is on the screen. After it has been closed, the reward may still come for a while.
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
    Engine::Task<> CloseOnceRewarded(Engine::Ref<RawAdData> data);

    // Counts the shows.
    int _show = 0;
};

}
