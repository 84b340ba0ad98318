#include "boot/GameTest.h"
#include "content/ads/AdNetwork.h"
#include "engine/audio/Sound.h"
#include "engine/values/Text.h"
#include "services/ads/AdsService.h"

#include <fstream>

namespace {

using namespace Engine;
using Content::AdBehaviour;
using Content::AdNetwork;
using Quenlow::Zimbary::Gameplay::Ads::AdsService;
using testing::ElementsAre;
using testing::IsEmpty;

// The game with the ads of this machine.
class AdsInGameTest : public GameTest {
protected:
    AdsInGameTest() {
        UseBackend();
        Begin();
        Enter("Robin");
        Log::Written().Subscribe([this](const LogEntry& entry) {
            constexpr std::string_view Start = "Rewarded - rent_weapon - ";
            if (entry.Message.starts_with(Start) &&
                (entry.Message.ends_with("RewardFromAd") || entry.Message.ends_with("Closed")))
                Told.push_back(entry.Message.substr(Start.size()));
        });
    }

    static AdNetwork& Network() {
        return dynamic_cast<AdNetwork&>(AdsMediationIntegration::AdsMediationSdk::Instance());
    }

    static bool IsAdThere() { return static_cast<bool>(Find("Ad")); }

    void ComeBack() {
        LoseConnection();
        Press("Continue");
        ComeTo("Connection");
        Press("Enter");
        Press("World");
    }

    // The names of the events about interstitials that the analytics have stored.
    static std::vector<std::string> StoredEvents() {
        std::vector<std::string> names;
        std::ifstream file(DataFolder() + "/events.log");
        for (std::string line; std::getline(file, line);) {
            const std::size_t name = line.find("ad_");
            if (name != std::string::npos && Contains(line, "\"Interstitial\""))
                names.push_back(line.substr(name, line.find(' ', name) - name));
        }
        return names;
    }

    // How rewarded ads went, as the game was told.
    std::vector<std::string> Told;
};

TEST_F(AdsInGameTest, PlayersWhoComeBackFirstSeeAnAd) {
    EXPECT_FALSE(IsAdThere()) << "a new player";
    ComeBack();
    TurnUntil(&AdsInGameTest::IsAdThere, SecondsPerFrame);
    ServiceLocator::Get<AdsService>()->ShowInterstitialAd(0).Forget();
    TurnUntil([] { return Seen() == "WhatsNew"; }, SecondsPerFrame);
    EXPECT_TRUE(Part<Sound>().IsPaused());
    Type({"escape"});
    Turn(SecondsPerFrame, 20);
    EXPECT_EQ(Seen(), "WhatsNew") << "below the ad";
    Press("Close ad");
    Turn(SecondsPerFrame, 2);
    EXPECT_FALSE(IsAdThere());
    EXPECT_FALSE(Part<Sound>().IsPaused());
    TurnUntil([] { return StoredEvents().size() == 4; }, SecondsPerFrame);
    EXPECT_THAT(
        StoredEvents(), ElementsAre("ad_request", "ad_cache_completed", "ad_impression", "ad_closed"));
    Press("Close");
    ComeTo("Store");
    Press("Close");
    ComeTo("HUD");

    ComeBack();
    TurnUntil([] { return Seen() == "HUD"; }, SecondsPerFrame);
    EXPECT_FALSE(IsAdThere()) << "the last one was just now";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(AdsInGameTest, ARewardIsGivenOnceAndBeforeTheEnd) {
    int rewards = 0;
    const auto watch = [&](AdBehaviour behaviour) {
        TurnUntil([] { return Network().IsAdReady(Content::SdkAdFormat::RewardedVideo); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 2);
        Network().SetNextBehaviour(behaviour);
        ServiceLocator::Get<AdsService>()->ShowRewardedAd([&] { ++rewards; });
        TurnUntil(&AdsInGameTest::IsAdThere, SecondsPerFrame);
        Turn(SecondsPerFrame, 5);
    };
    const auto comeToEnd = [&] {
        TurnUntil([&] { return !Told.empty() && Told.back() == "OnAdClosed"; }, SecondsPerFrame);
        return std::exchange(Told, {});
    };

    watch(AdBehaviour::RewardComesLate);
    Press("Close ad");
    EXPECT_EQ(rewards, 0);
    EXPECT_THAT(comeToEnd(), ElementsAre("OnUserEarnedRewardFromAd", "OnAdClosed"));
    EXPECT_EQ(rewards, 1);

    watch(AdBehaviour::Usual);
    Press("Close ad");
    EXPECT_THAT(comeToEnd(), ElementsAre("OnAdClosed")) << "left too early";
    EXPECT_EQ(rewards, 1);

    watch(AdBehaviour::Usual);
    TurnUntil([&] { return rewards == 2; }, SecondsPerFrame);
    Press("Close ad");
    EXPECT_THAT(comeToEnd(), ElementsAre("OnUserEarnedRewardFromAd", "OnAdClosed"));
    EXPECT_EQ(Seen(), "HUD") << "without the waiting popup";
    EXPECT_FALSE(Part<Sound>().IsPaused());
}

}
