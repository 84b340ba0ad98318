#pragma once

#include "ads/mediation/AdsMediationSdk.h"
#include "content/ads/AdScreen.h"
#include "engine/tasks/Task.h"
#include "engine/values/OrderedMap.h"

namespace Content {

using AdsMediationIntegration::SdkAdFormat;

// How the next ad behaves, for tests.
enum class AdBehaviour {
    Usual,
    DoesNotLoad,
    NeverAnswers,
    CannotBeShown,
    // The reward comes two seconds after the ad was closed, even if it was not watched to its end.
    RewardComesLate,
    NeverRewards
};

// An ad network that runs on this machine. It plays clips that are drawn by the game, earns no money and
// sends no data. It loads rewarded videos by itself.
class AdNetwork final : public AdsMediationIntegration::AdsMediationSdk {
public:
    void InitializeAdQuality(const std::string&) override {}

    void Initialize(const std::string& appKey, const std::vector<SdkAdFormat>& formats) override;

    void SetUserId(const std::string& userId) override { _userId = userId; }

    void SetConsent(bool hasConsent) override { _hasConsent = hasConsent; }

    void SetMetaData(const std::string& key, const std::string& value) override { _metaData.Set(key, value); }

    bool IsAdReady(SdkAdFormat format) const override { return StateOf(format) == SlotState::Ready; }

    void LoadAd(SdkAdFormat format) override;
    void ShowAd(SdkAdFormat format) override;
    void OnApplicationPause(bool isPaused) override;
    void ValidateIntegration() override;
    void LaunchTestSuite() override;

    // --- For the test menu ---

    AdBehaviour NextBehaviour() const { return _nextBehaviour; }

    void SetNextBehaviour(AdBehaviour behaviour) { _nextBehaviour = behaviour; }

    // A text for developers: the states of the ads, the user, his consent and other data.
    std::string Report() const;

private:
    enum class SlotState { Empty, Loading, Ready, Playing };

    SlotState& StateOf(SdkAdFormat format) { return _slots.at(static_cast<std::size_t>(format)); }

    SlotState StateOf(SdkAdFormat format) const { return _slots.at(static_cast<std::size_t>(format)); }

    // Returns the chosen behaviour and resets it, if it is one of these; otherwise returns Usual.
    AdBehaviour ConsumeBehaviour(std::initializer_list<AdBehaviour> behaviours);

    Engine::Task<> Start();
    Engine::Task<> Load(SdkAdFormat format);
    Engine::Task<> LoadVideoLater();
    Engine::Task<> RewardLate();
    void Reward();
    void Close(SdkAdFormat format, AdBehaviour behaviour);

    std::string _userId;
    bool _hasConsent = false;
    Engine::OrderedMap<std::string, std::string> _metaData;
    std::array<SlotState, 2> _slots{};
    AdBehaviour _nextBehaviour = AdBehaviour::Usual;
    std::size_t _nextAdvert = 0;
    Engine::Handle<AdScreen> _screen;
};

}
