#include "boot/GameTest.h"
#include "content/ads/AdNetwork.h"
#include "content/ads/Adverts.h"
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

// The whole game with the local ad network.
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
                AdCallbacks.push_back(entry.Message.substr(Start.size()));
        });
    }

    static AdNetwork& Network() {
        return dynamic_cast<AdNetwork&>(AdsMediationIntegration::AdsMediationSdk::Instance());
    }

    static bool IsAdThere() { return static_cast<bool>(Find("Ad")); }

    // The names of the stored analytics events about interstitials.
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

    // The callbacks of rewarded ads in their order.
    std::vector<std::string> AdCallbacks;
};

TEST_F(AdsInGameTest, OnlyAnUnseenCornerOfTheSettingsOpensTheTestMenu) {
    Press("Gear");
    WaitForScreen("Settings");
    Click(*Find("Tag")->Get<UiText>());
    EXPECT_FALSE(Find("Ad test menu"));
    Click(*Find("AdsTestMenu")->Get<UiImage>());
    EXPECT_TRUE(Find("Ad test menu"));
}

TEST_F(AdsInGameTest, ReturningPlayersSeeAnAdFirst) {
    EXPECT_FALSE(IsAdThere()) << "a new player";
    ReturnToWorld();
    TurnUntil(&AdsInGameTest::IsAdThere, SecondsPerFrame);
    ServiceLocator::Get<AdsService>()->ShowInterstitialAd(0).Forget();
    TurnUntil([] { return FrontScreen() == "WhatsNew"; }, SecondsPerFrame);
    EXPECT_TRUE(Part<Sound>().IsPaused());
    Type({"escape"});
    Turn(SecondsPerFrame, 20);
    EXPECT_TRUE(IsAdThere()) << "It can't be closed yet.";
    TurnUntil([] { return CanPress("Close ad"); }, SecondsPerFrame);
    Type({"escape"});
    EXPECT_EQ(FrontScreen(), "WhatsNew") << "The key closes the ad only.";
    Turn(SecondsPerFrame, 2);
    EXPECT_FALSE(IsAdThere());
    EXPECT_FALSE(Part<Sound>().IsPaused());
    TurnUntil([] { return StoredEvents().size() == 4; }, SecondsPerFrame);
    EXPECT_THAT(
        StoredEvents(), ElementsAre("ad_request", "ad_cache_completed", "ad_impression", "ad_closed"));
    Press("Close");
    WaitForScreen("Store");
    Press("Close");
    WaitForScreen("HUD");

    ReturnToWorld();
    TurnUntil([] { return FrontScreen() == "HUD"; }, SecondsPerFrame);
    EXPECT_FALSE(IsAdThere()) << "the last one was just now";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(AdsInGameTest, AnAdWhoseClipCannotPlayCanBeClosed) {
    for (const Content::Advert& advert : Content::Adverts())
        AssetOf(advert.Clip).FrameCount = 0;
    ReturnToWorld();
    TurnUntil(&AdsInGameTest::IsAdThere, SecondsPerFrame);
    auto& graphics = Part<Graphics>();
    graphics.SetWatched(true);
    Turn();
    graphics.SetWatched(false);
    EXPECT_LT(graphics.ReadScreen().At(0, 0).R, 100) << "A white screen dazzles the player.";
    TurnUntil([] { return CanPress("Close ad"); }, SecondsPerFrame);
    Press("Close ad");
    TurnUntil([] { return !IsAdThere(); }, SecondsPerFrame);
}

TEST_F(AdsInGameTest, ARewardIsGivenOnceAndBeforeTheAdCloses) {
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
        TurnUntil(
            [&] { return !AdCallbacks.empty() && AdCallbacks.back() == "OnAdClosed"; }, SecondsPerFrame);
        return std::exchange(AdCallbacks, {});
    };

    watch(AdBehaviour::RewardComesLate);
    Press("Close ad");
    EXPECT_EQ(rewards, 0);
    EXPECT_THAT(comeToEnd(), ElementsAre("OnUserEarnedRewardFromAd", "OnAdClosed"));
    EXPECT_EQ(rewards, 1);

    watch(AdBehaviour::Usual);
    Press("Close ad");
    EXPECT_THAT(comeToEnd(), ElementsAre("OnAdClosed")) << "left too early";
    TurnUntil([] { return TextOf("Message").starts_with("You left before"); }, SecondsPerFrame);
    EXPECT_EQ(rewards, 1);

    watch(AdBehaviour::Usual);
    TurnUntil([&] { return rewards == 2; }, SecondsPerFrame);
    Press("Close ad");
    EXPECT_THAT(comeToEnd(), ElementsAre("OnUserEarnedRewardFromAd", "OnAdClosed"));
    EXPECT_EQ(FrontScreen(), "HUD") << "without the waiting popup";
    EXPECT_FALSE(Part<Sound>().IsPaused());
}

}
