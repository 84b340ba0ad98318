#pragma once

#include "ads/interstitial/InterstitialAdStateContext.h"
#include "ads/machine/AdState.h"

namespace QLCore::Ads::AdTypes::InterstitialAds::States {

// Base of the states of the InterstitialAdStateMachine.
class InterstitialState : public Base::AdState<InterstitialAdStateContext> {
public:
    explicit InterstitialState(Engine::Ref<InterstitialAdStateContext> context)
        : AdState(std::move(context), "Interstitial") {}

protected:
    void OnLoaded(RawAdData&) { Context->SendSignal(InterstitialAdSignal::Loaded); }
};

// No ad is requested. The provider may still load one by itself.
class InterstitialIdleState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;
};

// Waits for the provider's ad, without a time limit.
class InterstitialLoadingState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;

private:
    void OnFailed(RawAdData& data);
};

// An ad is ready, until it expires.
class InterstitialLoadedState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;

private:
    void OnExpired() { Context->SendSignal(InterstitialAdSignal::Expired); }
};

// Waits after a failed load. The delay grows with each failure in a row.
class InterstitialLoadingFailedState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;
    void OnExit() override;

private:
    Engine::Task<> EndAfter(float seconds);
};

// The ad is on the screen.
class InterstitialShowingState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;

private:
    void OnClicked(RawAdData& data);
    void OnClosed(RawAdData& data);
    void OnFailedToPlay(RawAdData& data);
    void OnExpired();
};

}
