#pragma once

#include "ads/mediation/AdsMediationSdk.h"
#include "content/ads/AdScreen.h"
#include "engine/tasks/Task.h"
#include "engine/values/OrderedMap.h"

namespace Content {

using AdsMediationIntegration::SdkAdFormat;

// What the next ad does.
enum class AdBehaviour {
    Usual,
    DoesNotLoad,
    NeverAnswers,
    CannotBeShown,
    // Two seconds after it has been closed, however much of it was seen.
    RewardComesLate,
    NeverRewards
};

// The ad network of this machine. It plays clips that were drawn for the game, earns nothing, and tells
// nobody anything. Rewarded videos it loads by itself.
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

    // What the network knows: its ads, and the player.
    std::string Report() const;

private:
    enum class SlotState { Empty, Loading, Ready, Playing };

    SlotState& StateOf(SdkAdFormat format) { return _slots.at(static_cast<std::size_t>(format)); }

    SlotState StateOf(SdkAdFormat format) const { return _slots.at(static_cast<std::size_t>(format)); }

    // The chosen behaviour, if it is one of these; the next ad then does the usual again.
    AdBehaviour Take(std::initializer_list<AdBehaviour> behaviours);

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
