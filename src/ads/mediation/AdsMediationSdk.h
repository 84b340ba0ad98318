#pragma once

#include "engine/core/Event.h"

#include <optional>

namespace AdsMediationIntegration {

enum class SdkAdFormat { RewardedVideo, Interstitial };

// What the SDK reports about an ad.
struct SdkAdInfo {
    // The slot that the ad fills.
    std::string AdUnitId;
    // The format's name.
    std::string AdUnit;
    std::string AdNetwork;
    std::string InstanceName;
    std::optional<double> Revenue;
    std::string Precision;
};

struct SdkImpressionData : SdkAdInfo {};

struct SdkPlacement {
    std::string PlacementName;
};

struct SdkError {
    int Code = 0;
    std::string Description;
};

// The events of the ads of one format. The SDK may raise them on any thread.
struct SdkAdEvents {
    Engine::SharedEvent<void(const SdkAdInfo&)> AdReady;
    Engine::SharedEvent<void(const SdkError&)> AdLoadFailed;
    Engine::SharedEvent<void(const SdkAdInfo&)> AdOpened;
    Engine::SharedEvent<void(const SdkError&, const SdkAdInfo&)> AdShowFailed;
    Engine::SharedEvent<void(const SdkPlacement&, const SdkAdInfo&)> AdClicked;
    // Raised for rewarded videos only.
    Engine::SharedEvent<void(const SdkPlacement&, const SdkAdInfo&)> AdRewarded;
    Engine::SharedEvent<void(const SdkAdInfo&)> AdClosed;
};

// The interface of the mediation SDK, which finds ads in several networks and shows them.
class AdsMediationSdk : public Engine::Counted {
public:
    // The SDK that this run uses. Throws InvalidOperationError if there is none.
    static AdsMediationSdk& Instance();
    static void Use(Engine::Ref<AdsMediationSdk> sdk);

    // --- Start ---

    // Starts the module that checks the quality of ads.
    virtual void InitializeAdQuality(const std::string& appKey) = 0;

    // Starts the rest of the SDK, which may take a while.
    virtual void Initialize(const std::string& appKey, const std::vector<SdkAdFormat>& formats) = 0;

    Engine::SharedEvent<void()>& InitializationCompleted() { return _initializationCompleted; }

    // --- The player ---

    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetConsent(bool hasConsent) = 0;
    // Passes data about the player to the ad networks, under keys that these define.
    virtual void SetMetaData(const std::string& key, const std::string& value) = 0;

    // --- Ads ---

    virtual bool IsAdReady(SdkAdFormat format) const = 0;
    virtual void LoadAd(SdkAdFormat format) = 0;
    virtual void ShowAd(SdkAdFormat format) = 0;

    SdkAdEvents& Events(SdkAdFormat format) { return _events.at(static_cast<std::size_t>(format)); }

    // Raised when an ad of any format has been seen.
    Engine::SharedEvent<void(const SdkImpressionData&)>& ImpressionDataReady() {
        return _impressionDataReady;
    }

    // --- The app ---

    virtual void OnApplicationPause(bool isPaused) = 0;
    // Checks the SDK's set-up and writes the result to the log.
    virtual void ValidateIntegration() = 0;
    virtual void LaunchTestSuite() = 0;

private:
    Engine::SharedEvent<void()> _initializationCompleted;
    Engine::SharedEvent<void(const SdkImpressionData&)> _impressionDataReady;
    std::array<SdkAdEvents, 2> _events;
};

}
