/*
 * Connects listener objects to the separate events of an ad format. One function pairs each shared
 * event with its callback, and both Subscribe and Unsubscribe walk through those pairs, so the two
 * cannot drift apart. The rewarded class runs the shared part first and then handles its two extra
 * events itself.
 */
#include "ads/events/QLAdEvents.h"

namespace QLCore::Ads::AdTypes {

using Engine::Ref;

namespace {

// Calls visit(event, listener's function) for each event that every format has.
template <class F>
void ForEachEvent(Base::QLBaseAdEvents& events, const F& visit) {
    using Listener = Delegates::IQLBasicAdLifecycleListener;
    visit(events.AdLoadingAvailable, &Listener::OnAdLoadingAvailable);
    visit(events.AdRequest, &Listener::OnAdRequest);
    visit(events.AdLoading, &Listener::OnAdLoading);
    visit(events.AdLoaded, &Listener::OnAdLoaded);
    // The names differ between the two sides here: the failed-to-load event calls
    // OnAdLoadingError, and failed-to-show below calls OnAdShowingError.
    visit(events.AdFailedToLoad, &Listener::OnAdLoadingError);
    visit(events.AdShow, &Listener::OnAdShow);
    visit(events.AdFailedToShow, &Listener::OnAdShowingError);
    visit(events.AdWillAppear, &Listener::OnAdWillAppear);
    visit(events.AdImpression, &Listener::OnAdImpression);
    visit(events.AdClicked, &Listener::OnAdClicked);
    visit(events.AdClosed, &Listener::OnAdClosed);
}

}

void Base::QLBaseAdEvents::Subscribe(const Ref<IQLBasicAdLifecycleListener>& listener) {
    if (!listener)
        return;
    ForEachEvent(*this, [&](AdEvent& event, auto method) { event.Subscribe({listener.Get(), method}); });
}

void Base::QLBaseAdEvents::Unsubscribe(const Ref<IQLBasicAdLifecycleListener>& listener) {
    if (!listener)
        return;
    // Passes the same pairs of listener and method that Subscribe passed.
    ForEachEvent(*this, [&](AdEvent& event, auto method) { event.Unsubscribe({listener.Get(), method}); });
}

// Hides the base method rather than overriding it, so a call through a QLBaseAdEvents reference
// connects the eleven shared events but not the reward and fallback ones.
void RewardedAds::QLRewardedAdEvents::Subscribe(const Ref<IQLRewardedAdLifecycleListener>& listener) {
    if (!listener)
        return;
    // The class name is needed: a plain Subscribe would find this method again and recurse without
    // end.
    QLBaseAdEvents::Subscribe(listener);
    UserEarnedReward.Subscribe({listener.Get(), &IQLRewardedAdLifecycleListener::OnUserEarnedRewardFromAd});
    AdUseFallback.Subscribe({listener.Get(), &IQLRewardedAdLifecycleListener::OnAdUseFallback});
}

void RewardedAds::QLRewardedAdEvents::Unsubscribe(const Ref<IQLRewardedAdLifecycleListener>& listener) {
    if (!listener)
        return;
    QLBaseAdEvents::Unsubscribe(listener);
    UserEarnedReward.Unsubscribe({listener.Get(), &IQLRewardedAdLifecycleListener::OnUserEarnedRewardFromAd});
    AdUseFallback.Unsubscribe({listener.Get(), &IQLRewardedAdLifecycleListener::OnAdUseFallback});
}

}
