#include "AdsTest.h"

using namespace Engine;
using namespace QLCore::Ads;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using InterstitialAdTest = AdsTest;

TEST_F(InterstitialAdTest, IsShownOnlyOnceItIsLoaded) {
    Start();
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);
    EXPECT_THAT(Sdk->Calls, IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("Current state: Idle")));

    QLAdSystem::LoadAd(InterstitialPlace);
    // A load asked for while one is running is ignored: the host hears of one request, and the SDK
    // gets one load.
    QLAdSystem::LoadAd(InterstitialPlace);
    Sdk->GetReady(Interstitial);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading", "loaded"));
    EXPECT_EQ(Host->Latest->Context.AdPlacementType, AdConfig::AdPlacementType::Interstitial);
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);
    Sdk->ReportImpression("interstitial-slot");
    Sdk->Close(Interstitial);
    EXPECT_THAT(TakeEvents(), ElementsAre("will appear", "show", "impression", "closed", "available"));
    EXPECT_THAT(Sdk->Calls, ElementsAre("load Interstitial", "show Interstitial"));
}

TEST_F(InterstitialAdTest, WaitsAfterAFailure) {
    Start();
    QLAdSystem::LoadAd(InterstitialPlace);
    // A minute passes without a time-out, whereas a rewarded load ends after ten seconds.
    Turn(60);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading")) << "as long as it takes";
    Sdk->FailToLoad(Interstitial);
    EXPECT_THAT(TakeEvents(), ElementsAre("load error 7"));
    QLAdSystem::LoadAd(InterstitialPlace);
    EXPECT_THAT(TakeEvents(), IsEmpty());
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);
    Turn();
    EXPECT_EQ(Host->Latest->Error.Message, "Ad load is on downtime, please wait before calling it again");
    EXPECT_THAT(TakeEvents(), ElementsAre("load error "));
    Turn(2.1);
    EXPECT_THAT(TakeEvents(), ElementsAre("available"));
}

TEST_F(InterstitialAdTest, AFailedShowEnds) {
    Start();
    QLAdSystem::LoadAd(InterstitialPlace);
    Sdk->GetReady(Interstitial);
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);
    Turn();
    Host->Events.clear();
    // The ad outlives the failed show, so the new request is answered by loaded, with no loading
    // in between.
    Sdk->Events(Interstitial).AdShowFailed.Raise({3, "no player"}, {});
    EXPECT_THAT(TakeEvents(), ElementsAre("show error", "request", "loaded")) << "the ad is still there";
}
