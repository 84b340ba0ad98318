#include "services/ads/AdsService.h"

#include "ads/mediation/AdsMediationAdProviders.h"
#include "ads/system/QLAdSystem.h"
#include "engine/audio/Sound.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/tasks/Waits.h"
#include "session/connection/UserSession.h"
#include "ui/toasts/ToastService.h"

#include <fmt/chrono.h>

namespace Quenlow::Zimbary::Gameplay::Ads {

using namespace Engine;
using namespace AdsMediationIntegration;
using ::QLCore::Ads::AdConfig;
using ::QLCore::Ads::QLAdSystem;

namespace {

// Every player is treated as a child without any consent.
constexpr int UserAge = 8;

bool IsInterstitial(const RawAdData& rawAdData) {
    return rawAdData.Context.AdPlacementType == AdConfig::AdPlacementType::Interstitial;
}

void LogAdEvent(const RawAdData& rawAdData, const char* event) {
    Log::Info(
        Format("{0} - {1} - {2}", rawAdData.Context.AdPlacementType, rawAdData.Context.Location(), event));
}

// Also tells a player who has left the ad too early why he gets nothing.
class RewardListener final : public ::QLCore::Ads::Listener::BasicRewardedAdListener {
public:
    using BasicRewardedAdListener::BasicRewardedAdListener;

    void OnUserEarnedRewardFromAd(RawAdData& rawAdData) override {
        _hasReward = true;
        BasicRewardedAdListener::OnUserEarnedRewardFromAd(rawAdData);
    }

    void OnAdClosed(RawAdData&) override {
        const auto toasts = Utils::ServiceLocator::TryGet<ToastSystem::ToastService>();
        if (!_hasReward && toasts)
            toasts->ShowToast(ToastSystem::DefaultToastType::Default,
                {"ToastAdLeftEarly", "You left before the ad was over, so you didn't get anything."});
    }

private:
    bool _hasReward = false;
};

std::string TimeOfDay(UtcTime time) {
    return fmt::format("{:%H:%M:%S}", std::chrono::floor<std::chrono::seconds>(time));
}

}

AdsService::AdsService(Ref<AdsConfig> adsConfig,
    Handle<Connection::ConnectionController> connectionController,
    Handle<ScreenFlow::ScreenManager> screenManager, Ref<Main::ScreenRegistry> screenRegistry)
    : _adsConfig(std::move(adsConfig))
    , _connectionController(std::move(connectionController))
    , _waitingPopupModule(
          Make<Main::WaitingPopupModule>(std::move(screenManager), std::move(screenRegistry))) {}

void AdsService::Init() {
    const Ref<Connection::UserSession>& session = _connectionController->Session();
    AdsMediationSdk::Instance().InitializeAdQuality(_adsConfig->AdsMediationSdkInitConfig()->SdkKey());
    _analyticsProvider = Make<AdAnalyticsProvider>();
    _mediatorAdapter = Make<AdsMediationMediatorAdapter>(
        _adsConfig->AdsMediationSdkInitConfig(), session ? session->UserId.ToString() : "");
    _rewardedAdProviderGroup = Make<::QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup>(
        Make<AdsMediationRewardedAdProvider>(), nullptr);
    _interstitialAdProvider = Make<AdsMediationInterstitialAdProvider>();
    QLAdSystem::Init(Ref<IQLAdSystemDelegate>(this), true);
    QLAdSystem::SetUserConsent(false, session ? session->CountryByIp : "", UserAge, false, true);
    QLAdSystem::Setup();
    _connectionController->SessionChanged().Subscribe(this, &AdsService::OnSessionChanged);
}

void AdsService::OnSessionChanged(const Ref<Connection::UserSession>& session) {
    AdsMediationSdk::Instance().SetUserId(session ? session->UserId.ToString() : "");
}

// --- Showing ads ---

void AdsService::LoadInterstitialAd() {
    QLAdSystem::LoadAd(_adsConfig->ReloadableInterstitial());
}

Task<> AdsService::ShowInterstitialAd(int timeout, CancellationToken cancelled) {
    const Ref<AdLocationConfig> location = _adsConfig->ReloadableInterstitial();
    if (!_isInterstitialLoaded && CanLoadAd(*location)) {
        QLAdSystem::LoadAd(location);
        Stopwatch waited;
        waited.Start();
        co_await WaitUntil(
            [this, &waited, timeout] { return _isInterstitialLoaded || waited.Elapsed() >= timeout; },
            cancelled);
    }
    if (!_isInterstitialLoaded || !CanLoadAd(*location))
        co_return;
    Log::Info("Showing Interstitial ad " + location->Location());
    QLAdSystem::ShowInterstitialAd(location, nullptr);
}

Task<> AdsService::RunRewardedAd(Callback<void()> onRewardComplete) {
    std::exception_ptr failure;
    try {
        co_await _waitingPopupModule->ShowWaitingPopup();
        QLAdSystem::ShowAd(_adsConfig->RentReward(), Make<RewardListener>(std::move(onRewardComplete)));
    } catch (...) {
        failure = std::current_exception();
    }
    _waitingPopupModule->HideWaitingPopup();
    if (failure)
        std::rethrow_exception(failure);
}

// --- Settings for the ads library ---

Ref<IQLAdLifecycleDelegate> AdsService::AdLifecycleDelegate() {
    return Ref<IQLAdLifecycleDelegate>(this);
}

Ref<IQLInterstitialAdLifecycleListener> AdsService::InterstitialAdLifecycleListener() {
    return Ref<IQLInterstitialAdLifecycleListener>(this);
}

Ref<IQLRewardedAdLifecycleListener> AdsService::RewardedAdLifecycleListener() {
    return Ref<IQLRewardedAdLifecycleListener>(this);
}

void AdsService::InitializationFinished(bool success) {
    if (success)
        Log::Info("[AdsService] Initialization successful");
    else
        Log::Error("[AdsService] Initialization failed");
}

bool AdsService::CanLoadAd(const AdLocationConfig& adLocationConfig) {
    return adLocationConfig.AdPlacementType() != AdConfig::AdPlacementType::Interstitial ||
           Clock::UtcNow() >= _nextInterstitialTime;
}

// --- Events from the ads library ---

void AdsService::SetInterstitialLoaded(const RawAdData& rawAdData, bool isLoaded) {
    if (IsInterstitial(rawAdData))
        _isInterstitialLoaded = isLoaded;
}

void AdsService::PauseSound() {
    auto& sound = Part<Sound>();
    if (!_wasSoundPaused)
        _wasSoundPaused = sound.IsPaused();
    sound.SetPaused(true);
}

void AdsService::ResumeSound() {
    if (_wasSoundPaused)
        Part<Sound>().SetPaused(*std::exchange(_wasSoundPaused, std::nullopt));
}

void AdsService::DelayNextInterstitial() {
    const UtcTime now = Clock::UtcNow();
    _nextInterstitialTime =
        now + std::chrono::round<std::chrono::microseconds>(
                  std::chrono::duration<float, std::ratio<60>>(_adsConfig->MinutesBetweenInterstitials()));
    Log::Info(Format("[{0}] Interstitial was shown at {1}, next one at {2}", "AdsService", TimeOfDay(now),
        TimeOfDay(_nextInterstitialTime)));
}

void AdsService::OnAdLoadingAvailable(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdLoadingAvailable");
    SetInterstitialLoaded(rawAdData, false);
}

void AdsService::OnAdRequest(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdRequest");
}

void AdsService::OnAdLoading(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdLoading");
}

void AdsService::OnAdLoaded(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdLoaded");
    SetInterstitialLoaded(rawAdData, true);
}

void AdsService::OnAdLoadingError(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdLoadingError");
}

void AdsService::OnAdWillAppear(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdWillAppear");
}

void AdsService::OnAdShow(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdShow");
    PauseSound();
    if (IsInterstitial(rawAdData))
        DelayNextInterstitial();
}

void AdsService::OnAdShowingError(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdShowingError");
    ResumeSound();
    SetInterstitialLoaded(rawAdData, false);
}

void AdsService::OnAdClicked(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdClicked");
}

void AdsService::OnAdImpression(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdImpression");
}

void AdsService::OnAdClosed(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdClosed");
    ResumeSound();
    SetInterstitialLoaded(rawAdData, false);
}

void AdsService::OnUserEarnedRewardFromAd(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnUserEarnedRewardFromAd");
}

void AdsService::OnAdUseFallback(RawAdData& rawAdData) {
    LogAdEvent(rawAdData, "OnAdUseFallback");
}

}
