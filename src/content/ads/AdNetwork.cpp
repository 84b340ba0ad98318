#include "content/ads/AdNetwork.h"

#include "content/ads/Ads.h"
#include "content/ads/AdTestMenu.h"
#include "engine/core/Log.h"
#include "engine/device/Links.h"
#include "engine/tasks/Waits.h"
#include "session/connection/VersionUpdateHelper.h"

namespace Content {

using namespace Engine;
using namespace AdsMediationIntegration;
using Quenlow::Zimbary::Gameplay::Connection::StorePageSettings;

namespace {

constexpr double StartTime = 0.5;
constexpr double LoadTime = 1;
constexpr double TimeAfterFailure = 5;
constexpr double LateRewardTime = 2;

SdkImpressionData InfoOf(SdkAdFormat format) {
    const bool isRewarded = format == SdkAdFormat::RewardedVideo;
    return {{
        .AdUnitId = AssetOf(isRewarded ? BuildRewardedSlot : BuildInterstitialSlot).AdId(),
        .AdUnit = isRewarded ? "rewarded_video" : "interstitial",
        .AdNetwork = "Local",
        .InstanceName = "Drawn clips",
        .Revenue = 0,
        .Precision = "exact",
    }};
}

const SdkPlacement Placement{"Default"};

}

AdBehaviour AdNetwork::ConsumeBehaviour(std::initializer_list<AdBehaviour> behaviours) {
    if (std::ranges::find(behaviours, _nextBehaviour) == behaviours.end())
        return AdBehaviour::Usual;
    return std::exchange(_nextBehaviour, AdBehaviour::Usual);
}

void AdNetwork::Initialize(const std::string&, const std::vector<SdkAdFormat>&) {
    Start().Forget();
}

Task<> AdNetwork::Start() {
    co_await RealDelay(StartTime);
    InitializationCompleted().Raise();
    LoadAd(SdkAdFormat::RewardedVideo);
}

// --- Loading ---

void AdNetwork::LoadAd(SdkAdFormat format) {
    if (StateOf(format) == SlotState::Empty)
        Load(format).Forget();
}

Task<> AdNetwork::Load(SdkAdFormat format) {
    SlotState& state = StateOf(format);
    state = SlotState::Loading;
    const AdBehaviour behaviour = ConsumeBehaviour({AdBehaviour::DoesNotLoad, AdBehaviour::NeverAnswers});
    if (behaviour == AdBehaviour::NeverAnswers)
        co_return;
    co_await RealDelay(LoadTime);
    if (behaviour == AdBehaviour::Usual) {
        state = SlotState::Ready;
        Events(format).AdReady.Raise(InfoOf(format));
        co_return;
    }
    state = SlotState::Empty;
    Events(format).AdLoadFailed.Raise({509, "There is no ad to fill the slot."});
    if (format == SdkAdFormat::RewardedVideo)
        co_await LoadVideoLater();
}

Task<> AdNetwork::LoadVideoLater() {
    co_await RealDelay(TimeAfterFailure);
    LoadAd(SdkAdFormat::RewardedVideo);
}

// --- Showing ---

void AdNetwork::ShowAd(SdkAdFormat format) {
    SlotState& state = StateOf(format);
    if (state != SlotState::Ready || _screen ||
        ConsumeBehaviour({AdBehaviour::CannotBeShown}) == AdBehaviour::CannotBeShown) {
        if (state == SlotState::Ready)
            state = SlotState::Empty;
        Events(format).AdShowFailed.Raise({520, "The ad can't be shown."}, InfoOf(format));
        if (format == SdkAdFormat::RewardedVideo)
            LoadVideoLater().Forget();
        return;
    }
    state = SlotState::Playing;
    const bool isRewarded = format == SdkAdFormat::RewardedVideo;
    const AdBehaviour behaviour =
        isRewarded ? ConsumeBehaviour({AdBehaviour::RewardComesLate, AdBehaviour::NeverRewards})
                   : AdBehaviour::Usual;
    const Advert& advert = Adverts()[_nextAdvert++ % Adverts().size()];
    _screen = OpenOverGame(BuildAdScreen).Require<AdScreen>();
    _screen->Clicked().Subscribe(this, [this, format, isRewarded, &advert] {
        // Clicks on interstitials report no placement.
        Events(format).AdClicked.Raise(isRewarded ? Placement : SdkPlacement(), InfoOf(format));
        // Preview scenes have no store page.
        if (const std::string& store = Part<StorePageSettings>().BaseURL; !store.empty())
            Part<Links>().OpenWebPage(store + "/store/apps/details?id=" + advert.App);
    });
    _screen->Watched().Subscribe(this, [this, isRewarded, behaviour] {
        if (isRewarded && behaviour == AdBehaviour::Usual)
            Reward();
    });
    _screen->Closed().Subscribe(this, [this, format, behaviour] { Close(format, behaviour); });
    _screen->Play(advert, isRewarded);
    Events(format).AdOpened.Raise(InfoOf(format));
    ImpressionDataReady().Raise(InfoOf(format));
}

void AdNetwork::Reward() {
    Events(SdkAdFormat::RewardedVideo).AdRewarded.Raise(Placement, InfoOf(SdkAdFormat::RewardedVideo));
}

Task<> AdNetwork::RewardLate() {
    co_await RealDelay(LateRewardTime);
    Reward();
}

void AdNetwork::Close(SdkAdFormat format, AdBehaviour behaviour) {
    DestroyNow(_screen->Node());
    StateOf(format) = SlotState::Empty;
    Events(format).AdClosed.Raise(InfoOf(format));
    if (behaviour == AdBehaviour::RewardComesLate)
        RewardLate().Forget();
    if (format == SdkAdFormat::RewardedVideo)
        LoadAd(format);
}

void AdNetwork::OnApplicationPause(bool isPaused) {
    if (_screen)
        _screen->SetPaused(isPaused);
}

// --- For developers ---

void AdNetwork::ValidateIntegration() {
    Log::Info("[AdNetwork] Every ad comes from this machine.");
}

void AdNetwork::LaunchTestSuite() {
    OpenTestMenu(*this);
}

std::string AdNetwork::Report() const {
    std::string report;
    for (const auto& [format, name] : EnumeratorsOf<SdkAdFormat>())
        report += Format("{0}: {1}\n", name, StateOf(format));
    report += Format("User: {0}\nConsent: {1}\n", _userId.empty() ? "nobody" : _userId, _hasConsent);
    for (const auto& [key, value] : _metaData)
        report += Format("{0}: {1}\n", key, value);
    return report;
}

}
