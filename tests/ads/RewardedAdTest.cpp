/*
 * Follows rewarded ads from request to close, with the SDK's answers raised by hand and the clock
 * moved by Turn. A show loads its own ad when none is there, and the close is held back for a
 * while because the reward may come after it. Further tests cover the pause after a failure, the
 * load time-out, availability mode, the fallback provider and events from other threads. Host
 * collects what is reported, while Rewards counts the calls of the listener given to ShowAd.
 */
#include "AdsTest.h"

using namespace Engine;
using namespace QLCore::Ads;
using Listener::BasicRewardedAdListener;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RewardedAdTest : public AdsTest {
protected:
    void Show() {
        QLAdSystem::ShowAd(RewardedPlace, Make<BasicRewardedAdListener>([this] { ++Rewards; }));
    }

    // Loads an ad and shows it.
    void PlayAd() {
        // The show comes before the ad is ready, because it is the show that starts the load.
        Show();
        Sdk->GetReady(Video);
        // Two frames without time let the show go through and leave the waits measured by the
        // tests untouched.
        Turn(0, 2);
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_THAT(Sdk->Calls, testing::Contains("show RewardedVideo"));
        Host->Events.clear();
    }

    int Rewards = 0;
};

}

TEST_F(RewardedAdTest, AShowLoadsTheAdFirst) {
    Start();
    Show();
    EXPECT_THAT(Sdk->Calls, ElementsAre("load RewardedVideo"));
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading"));
    Sdk->GetReady(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("loaded", "will appear", "show"));
    EXPECT_THAT(Sdk->Calls, ElementsAre("load RewardedVideo", "show RewardedVideo"));

    // The impression of a slot that isn't the playing ad's is ignored, so one impression is
    // expected for these two reports.
    Sdk->ReportImpression("another-slot");
    Sdk->ReportImpression("video-slot");
    Sdk->Events(Video).AdClicked.Raise({}, {});
    Sdk->Events(Video).AdClicked.Raise({}, {});
    Sdk->Reward();
    // A second reward for the same ad must neither be reported nor paid out again.
    Sdk->Reward();
    EXPECT_THAT(TakeEvents(), ElementsAre("impression", "clicked", "clicked", "reward"));
    EXPECT_EQ(Host->Latest->Context.Location(), "rent");
    EXPECT_EQ(Host->Latest->Context.AdPlacementType, AdConfig::AdPlacementType::Rewarded);
    EXPECT_EQ(Rewards, 1);
    Sdk->Close(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("closed", "available"));
    EXPECT_THAT(Host->AnalyticsCalls, ElementsAre("request", "loaded", "impression", "clicked", "closed"))
        << "each once for an ad";
}

TEST_F(RewardedAdTest, TheRewardMayComeAfterTheClose) {
    Start();
    PlayAd();
    Sdk->Close(Video);
    // For 20 × 0.1 = 2 seconds the host hears nothing of the close, since the reward may still
    // come.
    Turn(0.1, 20);
    EXPECT_THAT(TakeEvents(), IsEmpty());
    Sdk->Reward();
    Turn(0.1, 2);
    EXPECT_THAT(TakeEvents(), ElementsAre("reward", "closed", "available"));
    EXPECT_EQ(Rewards, 1);

    PlayAd();
    Sdk->Close(Video);
    // The wait doesn't depend on the frame rate.
    Turn(0.25, 20);
    // A second close neither ends the wait nor starts it anew: there is silence after 20 × 0.25 =
    // 5 seconds, and closed comes with the next quarter of a second.
    Sdk->Close(Video);
    EXPECT_THAT(TakeEvents(), IsEmpty());
    Turn(0.25);
    EXPECT_THAT(TakeEvents(), ElementsAre("closed", "available"));
    Sdk->Reward();
    EXPECT_THAT(TakeEvents(), IsEmpty()) << "too late";
    EXPECT_EQ(Rewards, 1);
}

TEST_F(RewardedAdTest, ANewShowEndsTheWaitForTheRewardOfAClosedAd) {
    Start();
    PlayAd();
    Sdk->Close(Video);
    Turn(0.1);
    Show();
    EXPECT_THAT(TakeEvents(), ElementsAre("closed", "available", "request", "loading"));
    Sdk->GetReady(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("loaded", "will appear", "show"));
    // Six seconds are longer than the whole wait for a reward, so a wait left over from the first
    // ad would show up here.
    Turn(0.1, 60);
    EXPECT_THAT(TakeEvents(), IsEmpty()) << "the first ad's wait doesn't end the second ad";
    Sdk->Close(Video);
    // The refusal stops the new request, but the show has already ended the wait of the ad before
    // it.
    Host->IsAllowing = false;
    Show();
    EXPECT_THAT(TakeEvents(), ElementsAre("closed", "available")) << "though the host refuses the third";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_EQ(Rewards, 0);
}

TEST_F(RewardedAdTest, ARefusedShowLeavesThePlayingAdItsListener) {
    Start();
    PlayAd();
    int others = 0;
    QLAdSystem::ShowAd(RewardedPlace, Make<BasicRewardedAdListener>([&] { ++others; }));
    // Neither the refused show nor this load of another place may replace the playing ad's
    // context, which is still "rent" at the end.
    QLAdSystem::LoadAd(Place("elsewhere", AdConfig::AdPlacementType::Rewarded));
    EXPECT_THAT(Logged(LogLevel::Exception),
        ElementsAre(testing::HasSubstr(
            "Ad can't be shown from the state it is currently in. Current state: Showing")));
    Sdk->Reward();
    Turn();
    EXPECT_EQ(Rewards, 1);
    EXPECT_EQ(others, 0);
    EXPECT_EQ(Host->Latest->Context.Location(), "rent");
}

TEST_F(RewardedAdTest, ThePauseAfterAFailureGrowsEachTime) {
    Start();
    int retries = 0;
    // The pause doubles from 2 seconds up to 64 and stays there, hence the second 64.
    for (const double seconds : {2, 4, 8, 16, 32, 64, 64}) {
        QLAdSystem::LoadAd(RewardedPlace);
        Sdk->FailToLoad(Video);
        EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "load error 7"));
        EXPECT_EQ(Host->Latest->Context.Retries, retries++);
        // Looks just before and just after the end of the pause: after the third failure there is
        // nothing at 7.9 seconds, and available has come by 8.1.
        Turn(seconds - 0.1);
        EXPECT_THAT(TakeEvents(), IsEmpty());
        Turn(0.2);
        EXPECT_THAT(TakeEvents(), ElementsAre("available"));
    }
    QLAdSystem::LoadAd(RewardedPlace);
    // A successful load sets the count of retries back to 0, after seven failures had brought it
    // to 6.
    Sdk->GetReady(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "loaded"));
    EXPECT_EQ(Host->Latest->Context.Retries, 0);
}

TEST_F(RewardedAdTest, ALoadEndsAfterTenSeconds) {
    Start();
    QLAdSystem::LoadAd(RewardedPlace);
    Turn(9.9);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading"));
    Turn(0.2);
    EXPECT_THAT(TakeEvents(), ElementsAre("load error 408"));
    EXPECT_EQ(Host->Latest->Error.Message, "10000ms load timeout");
    // A request during the pause begins at once.
    QLAdSystem::LoadAd(RewardedPlace);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading"));
    Sdk->FailToLoad(Video);
    Turn(3.9);
    // Together 10.9 seconds go by, more than the ten a load may take, yet the failed load raises
    // no 408.
    Turn(7);
    EXPECT_THAT(TakeEvents(), ElementsAre("load error 7", "available")) << "no time-out is left over";
}

TEST_F(RewardedAdTest, InAvailabilityModeAdsAreLoadedWithoutRequests) {
    Start(true);
    Sdk->GetReady(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("loaded"));
    const std::string opportunity = Host->Latest->Context.OpportunityId;
    EXPECT_EQ(opportunity.size(), 36u);
    Show();
    Sdk->Reward();
    Sdk->Close(Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("will appear", "show", "reward", "closed", "available"));
    Show();
    // In this mode a show without an ad just waits. The SDK isn't asked for anything until it
    // reports the next ad by itself, and then the waiting show goes ahead.
    Turn(3);
    EXPECT_THAT(Sdk->Calls, ElementsAre("show RewardedVideo")) << "no load is asked for";
    Sdk->GetReady(Video);
    Turn(0, 2);
    EXPECT_THAT(Sdk->Calls, ElementsAre("show RewardedVideo", "show RewardedVideo"));
    EXPECT_NE(Host->Latest->Context.OpportunityId, opportunity);
}

TEST_F(RewardedAdTest, TheFallbackIsUsedAfterTheRequiredRetries) {
    using AdTypes::RewardedAds::Providers::NoOpRewardedAdProvider;
    Host->Group->Fallback = Make<NoOpRewardedAdProvider>();
    Host->Group->IsFallBackAllowed = true;
    // With one retry required, the first failure leads to the usual pause and the second goes on
    // to the fallback.
    Host->Group->RequiredRetriesToFallback = 1;
    Start();
    QLAdSystem::LoadAd(RewardedPlace);
    Sdk->FailToLoad(Video);
    Turn(2.1);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "load error 7", "available"));
    QLAdSystem::LoadAd(RewardedPlace);
    Turn();
    // Read before the failure, to prove below that the fallback's request belongs to the same
    // opportunity.
    const std::string opportunity = Host->Latest->Context.OpportunityId;
    Sdk->FailToLoad(Video);
    // The fallback fails inside the request.
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "load error 7", "fallback", "request",
                                  "loading", "load error 999"));
    EXPECT_EQ(Host->Latest->Context.OpportunityId, opportunity);
    Turn(3.9);
    EXPECT_THAT(TakeEvents(), IsEmpty());
    Turn(7);
    EXPECT_THAT(TakeEvents(), ElementsAre("available")) << "no time-out is left over";
}

TEST_F(RewardedAdTest, EventsFromOtherThreadsArriveOnTheMainThread) {
    Start();
    QLAdSystem::LoadAd(RewardedPlace);
    std::thread([this] { Sdk->GetReady(Video); }).join();
    // Reads the list directly, because TakeEvents would let the waiting events through. Even the
    // events of the load above are still waiting here.
    EXPECT_THAT(std::exchange(Host->Events, {}), IsEmpty());
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "loaded"));
}
