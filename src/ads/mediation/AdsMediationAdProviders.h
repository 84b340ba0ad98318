/*
 * Connects the mediation SDK's events and calls to the ad provider interfaces. Each SDK event that
 * is used goes through a mediator, which applies a converter and offers the result as RawAdData on
 * the port that the provider returns. Loading, showing and readiness checks go straight to the SDK
 * in use, with the provider's format as the argument. An SDK must be in use before a provider is
 * constructed, because the field initializers fetch its events and Instance() throws if there is
 * none.
 */
#pragma once

#include "ads/mediation/ActionMediator.h"
#include "ads/mediation/AdsMediationDataConverter.h"
#include "ads/providers/IAdProvider.h"

namespace AdsMediationIntegration {

using QLCore::Ads::RawAdData;
using QLCore::Ads::AdTypes::Base::AdEventPort;
using QLCore::Ads::AdTypes::Base::IInterstitialAdProvider;
using QLCore::Ads::AdTypes::Base::IRewardedAdProvider;
using QLCore::Ads::AdTypes::Base::QLAdStateContext;

// Provides ads of one format through the mediation SDK. OnAdImpression is raised for ads of all formats.
template <class TProvider>
class AdsMediationAdProvider : public Engine::Counted, public TProvider {
public:
    std::string Name() const override { return "AdsMediationSdk"; }

    AdEventPort& OnAdImpression() override { return _impression->Converted(); }

    AdEventPort& OnAdLoadedEvent() override { return _loaded->Converted(); }

    AdEventPort& OnAdFailedToLoadEvent() override { return _loadFailed->Converted(); }

    // Never raised: the SDK does not report when an ad expires.
    Engine::EventPort<void()>& OnAdExpiredEvent() override { return _expired; }

    AdEventPort& OnAdShownEvent() override { return _shown->Converted(); }

    AdEventPort& OnAdClickedEvent() override { return _clicked->Converted(); }

    AdEventPort& OnAdClosedEvent() override { return _closed->Converted(); }

    AdEventPort& OnAdFailedToPlayEvent() override { return _showFailed->Converted(); }

    // The SDK is asked on each call and nothing is cached, so the answer can change between HasAd
    // and ShowAd.
    bool HasAd(const QLAdStateContext&) override { return AdsMediationSdk::Instance().IsAdReady(_format); }

    // The outcome is reported through _loaded or _loadFailed.
    void RequestAd(const QLAdStateContext&) override { AdsMediationSdk::Instance().LoadAd(_format); }

    // Makes no readiness check of its own. A failure that the SDK reports comes through
    // _showFailed.
    void ShowAd(const QLAdStateContext&) override { AdsMediationSdk::Instance().ShowAd(_format); }

protected:
    template <class... Records>
    using Mediator = Engine::Ref<QLCore::Ads::Utils::ActionMediator<Records...>>;

    // Records is deduced from the event and from the converter, so a converter whose parameters
    // differ from the event's does not compile.
    template <class... Records>
    static Mediator<Records...> Mediate(Engine::SharedEvent<void(const Records&...)>& event,
        Engine::Ref<RawAdData> (*converter)(const Records&...)) {
        return Engine::Make<QLCore::Ads::Utils::ActionMediator<Records...>>(event, converter);
    }

    explicit AdsMediationAdProvider(SdkAdFormat format)
        : _format(format) {}

    using Converter = AdsMediationDataConverter;

    // Must stay declared before _events, whose initializer reads it, since fields are initialized
    // in the order of their declaration.
    const SdkAdFormat _format;

private:
    SdkAdEvents& _events = AdsMediationSdk::Instance().Events(_format);
    const Mediator<SdkAdInfo> _loaded = Mediate(_events.AdReady, &Converter::FromAdInfo);
    const Mediator<SdkError> _loadFailed = Mediate(_events.AdLoadFailed, &Converter::FromError);
    const Mediator<SdkAdInfo> _shown = Mediate(_events.AdOpened, &Converter::FromAdInfo);
    const Mediator<SdkPlacement, SdkAdInfo> _clicked =
        Mediate(_events.AdClicked, &Converter::FromPlacementAndAdInfo);
    // This event belongs to the SDK as a whole and not to one format, so a listener must use the
    // ad unit's id to tell whose impression it is.
    const Mediator<SdkImpressionData> _impression =
        Mediate(AdsMediationSdk::Instance().ImpressionDataReady(), &Converter::FromImpressionData);
    const Mediator<SdkAdInfo> _closed = Mediate(_events.AdClosed, &Converter::FromAdInfo);
    const Mediator<SdkError, SdkAdInfo> _showFailed =
        Mediate(_events.AdShowFailed, &Converter::FromErrorAndAdInfo);
    Engine::Event<void()> _expired;
};

class AdsMediationRewardedAdProvider final : public AdsMediationAdProvider<IRewardedAdProvider> {
public:
    AdsMediationRewardedAdProvider()
        : AdsMediationAdProvider(SdkAdFormat::RewardedVideo) {}

    // Never raised: the SDK reports each ad when it is ready.
    Engine::EventPort<void(bool)>& OnAdAvailabilityChanged() override { return _availabilityChanged; }

    AdEventPort& OnReceivedRewardEvent() override { return _receivedReward->Converted(); }

private:
    // The base class keeps _events private, so the events of the format are fetched again here.
    const Mediator<SdkPlacement, SdkAdInfo> _receivedReward =
        Mediate(AdsMediationSdk::Instance().Events(SdkAdFormat::RewardedVideo).AdRewarded,
            &Converter::FromPlacementAndAdInfo);
    Engine::Event<void(bool)> _availabilityChanged;
};

class AdsMediationInterstitialAdProvider final : public AdsMediationAdProvider<IInterstitialAdProvider> {
public:
    AdsMediationInterstitialAdProvider()
        : AdsMediationAdProvider(SdkAdFormat::Interstitial) {}
};

}
