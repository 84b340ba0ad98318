#include "ads/examples/AdLifecycleLogTest.h"
#include "content/Game.h"
#include "session/connection/VersionUpdateHelper.h"
#include "support/UiTest.h"

namespace {

using namespace Engine;
using QLCore::Ads::Examples::AdLifecycleLogTest;
using QLCore::Ads::Utils::OutputStack;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class AdScenesTest : public UiTest {
protected:
    AdLifecycleLogTest& Open(const std::string& scene) {
        Content::Register();
        Content::StartScene(scene);
        Turn(0.1, 10);
        return *FindAny<AdLifecycleLogTest>();
    }

    // The screen's output, with the latest line first.
    static std::string Output() { return FindAny<OutputStack>()->_outputText->Text(); }
};

TEST_F(AdScenesTest, WithoutANetworkEveryLoadFails) {
    AdLifecycleLogTest& test = Open("no-ads");
    Click(*test._showButton);
    Turn(0.1);
    EXPECT_THAT(Output(), StartsWith("Rewarded Ad Loading Error: Trying to load ad with noop ad provider\n"));
    EXPECT_FALSE(test._loadingIndicator->IsActive());
    Click(*test._interstitialButton);
    Click(*test._loadButton);
    Turn(0.1);
    EXPECT_THAT(
        Output(), StartsWith("Interstitial Ad Loading Error: Trying to load ad with noop ad provider\n"));
}

TEST_F(AdScenesTest, TheLocalNetworkPlaysItsAds) {
    AdLifecycleLogTest& test = Open("ads");
    TurnUntil([] { return Output().starts_with("Rewarded Ad Loaded"); }, 0.1);
    Click(*test._showButton);
    Turn(0.1, 2);
    EXPECT_THAT(Output(), HasSubstr("Rewarded Ad Show"));
    ASSERT_TRUE(FindNode("Ad"));
    Part<Quenlow::Zimbary::Gameplay::Connection::StorePageSettings>().BaseURL = "http://store";
    std::string opened;
    Part<Links>().SetBrowser([&](const std::string& address) { opened = address; });
    Click(Vector2(400, 700));
    EXPECT_THAT(opened, StartsWith("http://store/store/apps/details?id="));
    TurnUntil([] { return Output().starts_with("Rewarded Ad User Earned Reward"); }, 0.1);
    EXPECT_THAT(Output(), HasSubstr("Rewarded Clicked"));
    Click(*FindNode("Close ad")->Get<Rectangle>());
    Turn(0.1);
    EXPECT_FALSE(FindNode("Ad"));
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

}
