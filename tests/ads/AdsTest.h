/*
 * Replaces both ends of the ads library: an SDK that writes down its calls and raises events on
 * demand, and a host that writes down what the library reports. A test calls QLAdSystem, reads the
 * SDK's Calls, answers through the SDK's events and then reads the host's Events. The fixture
 * wires up the SDK, the plug-ins and the configuration in its constructor, before a test can call
 * Init. Start then goes through Init, Setup and the SDK's report of completion in that order.
 */
#pragma once

#include "ads/consent/AdsConfigPlugin.h"
#include "ads/consent/FacebookComplianceWrapper.h"
#include "ads/mediation/AdsMediationAdProviders.h"
#include "ads/mediation/AdsMediationMediatorAdapter.h"
#include "ads/providers/NoOpAdProvider.h"
#include "ads/system/QLAdSystem.h"
#include "engine/device/ScriptedPlugin.h"
#include "support/EngineTest.h"

// A mediation SDK that the test drives by hand.
class ScriptedSdk final : public AdsMediationIntegration::AdsMediationSdk {
public:
    using Format = AdsMediationIntegration::SdkAdFormat;
    static constexpr Format Video = Format::RewardedVideo;
    static constexpr Format Interstitial = Format::Interstitial;

    // The calls of its functions, in their order.
    std::vector<std::string> Calls;

    void InitializeAdQuality(const std::string& appKey) override { Calls.push_back("quality " + appKey); }

    // The formats are left out of the record. Completion isn't reported from here either: the test
    // raises InitializationCompleted itself, and so can look at the state in between.
    void Initialize(const std::string& appKey, const std::vector<Format>&) override {
        Calls.push_back("start " + appKey);
    }

    void SetUserId(const std::string& userId) override { Calls.push_back("user " + userId); }

    void SetConsent(bool hasConsent) override { Calls.push_back(hasConsent ? "consent" : "no consent"); }

    void SetMetaData(const std::string& key, const std::string& value) override {
        Calls.push_back(key + "=" + value);
    }

    // At most one format is ready at a time. An empty _ready equals no format, so the answer is
    // then false for both.
    bool IsAdReady(Format format) const override { return _ready == format; }

    // Only records the request. The outcome comes when the test calls GetReady or FailToLoad.
    void LoadAd(Format format) override { Calls.push_back("load " + Engine::EnumeratorName(format)); }

    void ShowAd(Format format) override { Calls.push_back("show " + Engine::EnumeratorName(format)); }

    void OnApplicationPause(bool isPaused) override { Calls.push_back(isPaused ? "pause" : "resume"); }

    void ValidateIntegration() override { Calls.push_back("validate"); }

    void LaunchTestSuite() override { Calls.push_back("test suite"); }

    void GetReady(Format format) {
        // Set before the event is raised, so a handler that asks IsAdReady at once gets true.
        _ready = format;
        Events(format).AdReady.Raise({});
    }

    // Leaves _ready as it is, so an ad that became ready earlier still counts as ready.
    void FailToLoad(Format format) { Events(format).AdLoadFailed.Raise({7, "nothing there"}); }

    // Rewards exist only for videos. The ad stays open, so a test decides whether Close comes
    // before or after the reward.
    void Reward() { Events(Video).AdRewarded.Raise({"here"}, {}); }

    void Close(Format format) {
        // Cleared before the event, so a handler of AdClosed no longer finds an ad ready. Whatever
        // format was ready is forgotten.
        _ready.reset();
        Events(format).AdClosed.Raise({});
    }

    // Impressions come through one event for the whole SDK, not through the events of a format,
    // and only the ad unit's id is filled in.
    void ReportImpression(const std::string& adUnitId) {
        ImpressionDataReady().Raise({{.AdUnitId = adUnitId}});
    }

private:
    std::optional<Format> _ready;
};

// A host that records the events of both ad formats, and the calls of its analytics.
class RecordingHost final : public Engine::Counted,
                            public QLCore::Ads::Delegates::IQLAdSystemDelegate,
                            public QLCore::Ads::Delegates::IQLAdLifecycleDelegate,
                            public QLCore::Ads::Delegates::IQLInterstitialAdLifecycleListener,
                            public QLCore::Ads::Delegates::IQLRewardedAdLifecycleListener,
                            public QLCore::Ads::AdTypes::IAdsAnalyticsProvider {
    using RawAdData = QLCore::Ads::RawAdData;

public:
    using Providers = QLCore::Ads::AdTypes::RewardedAds::Providers::RewardedAdProviderGroup;

    // Interstitial and rewarded events share this list under the same names. To tell them apart, a
    // test has to look at Latest.
    std::vector<std::string> Events;
    std::vector<std::string> AnalyticsCalls;
    Engine::Ref<RawAdData> Latest;
    // Read anew at each question about loading or showing, so a test can change it midway.
    bool IsAllowing = true;
    Engine::Ref<Providers> Group = Engine::Make<Providers>(
        Engine::Make<AdsMediationIntegration::AdsMediationRewardedAdProvider>(), nullptr);
    // The fixture's constructor fills in this and SdkConfig; both have to be set before Init.
    Engine::Ref<QLCore::Ads::Strategies::BasicAdInitializationStrategy> Strategy;
    Engine::Ref<AdsMediationIntegration::AdsMediationSdkInitConfig> SdkConfig;

    // --- The system's delegate ---

    Engine::Ref<IQLAdLifecycleDelegate> AdLifecycleDelegate() override {
        // The host hands itself out as a counted reference for each listener role, so all reports
        // end up in one object and keep their order.
        return Engine::Ref<IQLAdLifecycleDelegate>(this);
    }

    Engine::Ref<IQLInterstitialAdLifecycleListener> InterstitialAdLifecycleListener() override {
        return Engine::Ref<IQLInterstitialAdLifecycleListener>(this);
    }

    Engine::Ref<IQLRewardedAdLifecycleListener> RewardedAdLifecycleListener() override {
        return Engine::Ref<IQLRewardedAdLifecycleListener>(this);
    }

    Engine::Ref<IAdsAnalyticsProvider> AnalyticsProvider() override {
        return Engine::Ref<IAdsAnalyticsProvider>(this);
    }

    Engine::Ref<QLCore::Ads::Delegates::IQLMediatorAdapter> MediatorAdapter() override {
        // Each call makes a new adapter. Its user "me" is what appears as "user me" among the
        // SDK's calls.
        return Engine::Make<AdsMediationIntegration::AdsMediationMediatorAdapter>(SdkConfig, "me");
    }

    // The same group is returned each time, so a test can replace Group before Init; the
    // interstitial provider below is made anew instead.
    Engine::Ref<Providers> RewardedAdProviderGroup() override { return Group; }

    Engine::Ref<QLCore::Ads::AdTypes::Base::IInterstitialAdProvider> InterstitialAdProvider() override {
        return Engine::Make<AdsMediationIntegration::AdsMediationInterstitialAdProvider>();
    }

    Engine::Ref<QLCore::Ads::Strategies::IAdInitializationStrategy> InitializationStrategy() override {
        return Strategy;
    }

    // The flag isn't recorded: "ready" says only that initialization has ended.
    void InitializationFinished(bool) override { Events.push_back("ready"); }

    std::string GetAdsRemoteConfigs() override { return ""; }

    // The most talkative level, so that the library's log lines reach tests that read the log.
    QLCore::Ads::QLAdLogLevel GetEnvironmentLogLevel() override { return QLCore::Ads::QLAdLogLevel::Verbose; }

    bool CanLoadAd(const QLCore::Ads::AdLocationConfig&) override { return IsAllowing; }

    bool CanShowAd(const QLCore::Ads::AdLocationConfig&, const std::string&) override { return IsAllowing; }

    QLCore::Ads::Delegates::ForcedProvider ForceProvider() override { return {}; }

    // --- The events of ads ---

    void OnAdLoadingAvailable(RawAdData& data) override { AddEvent("available", data); }

    void OnAdRequest(RawAdData& data) override { AddEvent("request", data); }

    void OnAdLoading(RawAdData& data) override { AddEvent("loading", data); }

    void OnAdLoaded(RawAdData& data) override { AddEvent("loaded", data); }

    // The code is part of the text, so an error with code 7 reads "load error 7". Errors in
    // showing carry no code.
    void OnAdLoadingError(RawAdData& data) override { AddEvent("load error " + data.Error.Code, data); }

    void OnAdWillAppear(RawAdData& data) override { AddEvent("will appear", data); }

    void OnAdShow(RawAdData& data) override { AddEvent("show", data); }

    void OnAdShowingError(RawAdData& data) override { AddEvent("show error", data); }

    void OnAdClicked(RawAdData& data) override { AddEvent("clicked", data); }

    void OnAdImpression(RawAdData& data) override { AddEvent("impression", data); }

    void OnAdClosed(RawAdData& data) override { AddEvent("closed", data); }

    void OnUserEarnedRewardFromAd(RawAdData& data) override { AddEvent("reward", data); }

    void OnAdUseFallback(RawAdData& data) override { AddEvent("fallback", data); }

    // --- Analytics ---

    void LogAdRequest(const RawAdData& data) override { AddAnalyticsCall("request", data); }

    void LogAdCacheCompleted(const RawAdData& data) override { AddAnalyticsCall("loaded", data); }

    void LogAdImpressionThreadUnsafe(const RawAdData& data) override { AddAnalyticsCall("impression", data); }

    void LogAdClicked(const RawAdData& data) override { AddAnalyticsCall("clicked", data); }

    void LogAdClosed(const RawAdData& data) override { AddAnalyticsCall("closed", data); }

    void LogAdFallback(const RawAdData& data) override { AddAnalyticsCall("fallback", data); }

    void LogAdError(const RawAdData& data) override { AddAnalyticsCall("error", data); }

private:
    void AddEvent(const std::string& event, RawAdData& data) {
        Events.push_back(event);
        // Holds a reference to the data of the newest event only; a test that needs earlier data
        // must read it before the next event.
        Latest = Engine::Ref(&data);
    }

    // Keeps the name alone, and leaves Latest to the ad events.
    void AddAnalyticsCall(const std::string& event, const RawAdData&) { AnalyticsCalls.push_back(event); }
};

// A test of the ads library with an SDK that it controls.
class AdsTest : public EngineTest {
protected:
    static constexpr auto Video = ScriptedSdk::Video;
    static constexpr auto Interstitial = ScriptedSdk::Interstitial;

    // Sdk and Host are members with initializers, so both exist by the time this body runs.
    AdsTest() {
        using namespace Engine;
        using namespace QLCore::Ads;
        auto& plugins = Part<PluginBridge>();
        // The bridge finds a plug-in by its full class name, here package, dot and class. Both
        // recorders write to PluginCalls, which keeps the order of calls across them.
        plugins.Register(
            std::string(Plugins::AdsConfigAndroid::PackageName) + "." + Plugins::AdsConfigAndroid::ClassName,
            MakeRecordingPlugin());
        plugins.Register(Utils::FacebookComplianceWrapper::SettingsClass, MakeRecordingPlugin());
        AdsMediationIntegration::AdsMediationSdk::Use(Sdk);
        Host->SdkConfig = Make<AdsMediationIntegration::AdsMediationSdkInitConfig>();
        // Shows up in the SDK's record as "start key".
        Host->SdkConfig->_androidAppKey = "key";
        Host->Strategy = Make<Strategies::BasicAdInitializationStrategy>();
        Host->Strategy->_rewardedAdConfig = Slot("video-slot", AdConfig::AdPlacementType::Rewarded);
        Host->Strategy->_interstitialAdConfig =
            Slot("interstitial-slot", AdConfig::AdPlacementType::Interstitial);
        RewardedPlace = Place("rent", AdConfig::AdPlacementType::Rewarded);
        // The name appears in log lines, as in "Trying to load ad enter before initialization."
        InterstitialPlace = Place("enter", AdConfig::AdPlacementType::Interstitial);
    }

    // Starts the library, and forgets the events and calls so far.
    void Start(bool isInAvailabilityMode = false) {
        QLCore::Ads::QLAdSystem::Init(Host, isInAvailabilityMode);
        QLCore::Ads::QLAdSystem::Setup();
        Sdk->InitializationCompleted().Raise();
        // Runs before the records are emptied, so that what this turn delivers, such as "ready",
        // can't slip into the test's own list. PluginCalls and AnalyticsCalls are not emptied.
        Turn();
        Host->Events.clear();
        Sdk->Calls.clear();
    }

    // The host's events since the last call.
    std::vector<std::string> TakeEvents() {
        // Lets pending events arrive first. The exchange then leaves an empty list, so the next
        // call returns only what is new.
        Turn();
        return std::exchange(Host->Events, {});
    }

    static Engine::Ref<QLCore::Ads::AdConfig> Slot(
        const char* id, QLCore::Ads::AdConfig::AdPlacementType type) {
        const auto slot = Engine::Make<QLCore::Ads::AdConfig>();
        slot->_adIdAndroid = id;
        slot->_adType = type;
        return slot;
    }

    static Engine::Ref<QLCore::Ads::AdLocationConfig> Place(
        const char* name, QLCore::Ads::AdConfig::AdPlacementType type) {
        const auto place = Engine::Make<QLCore::Ads::AdLocationConfig>();
        place->_location = name;
        place->_adType = type;
        return place;
    }

    // The calls of the platform's plug-ins, with their arguments.
    std::vector<std::string> PluginCalls;

    // Must stay above Host, whose initializer uses it; members are constructed in the order of
    // their declaration.
    const Engine::Ref<ScriptedSdk> Sdk = Engine::Make<ScriptedSdk>();
    const Engine::Ref<RecordingHost> Host = [this] {
        // Creating the host already creates its rewarded provider, so the SDK has to be in use
        // before that.
        AdsMediationIntegration::AdsMediationSdk::Use(Sdk);
        return Engine::Make<RecordingHost>();
    }();
    Engine::Ref<QLCore::Ads::AdLocationConfig> RewardedPlace;
    Engine::Ref<QLCore::Ads::AdLocationConfig> InterstitialPlace;

private:
    Engine::Ref<Engine::ScriptedPlugin> MakeRecordingPlugin() {
        const auto plugin = Engine::Make<Engine::ScriptedPlugin>();
        for (const char* method : {"SetHasUserConsent", "SetMixedAudience", "setDataProcessingOptions"}) {
            // The pointer is captured by value because the loop variable is gone when the plug-in
            // is called; the literal it points to lives on. The handler also keeps this, so it
            // must not be called after the fixture is destroyed.
            plugin->On(method, [this, method](const Engine::PluginArguments& arguments) {
                std::string call = method;
                for (const Engine::PluginValue& argument : arguments) {
                    // Appends each argument by its type: the list {"LDU"} with 1 and 1000 becomes
                    // "setDataProcessingOptions [LDU] 1 1000". Only the first text of a list is
                    // shown, and values of other types are left out.
                    if (const bool* flag = std::get_if<bool>(&argument))
                        call += *flag ? " true" : " false";
                    else if (const int* number = std::get_if<int>(&argument))
                        call += " " + std::to_string(*number);
                    else if (const auto* texts = std::get_if<std::vector<std::string>>(&argument))
                        call += texts->empty() ? " []" : " [" + texts->front() + "]";
                }
                PluginCalls.push_back(call);
                return Engine::PluginValue();
            });
        }
        return plugin;
    }
};
