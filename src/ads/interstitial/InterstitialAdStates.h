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

// Nothing is asked for. An ad may still come by itself.
class InterstitialIdleState final : public InterstitialState {
public:
    using InterstitialState::InterstitialState;
    void OnEnter() override;
};

// Waits for the provider's ad as long as it takes.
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

// After a failed load: the longer, the more have failed in a row.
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
