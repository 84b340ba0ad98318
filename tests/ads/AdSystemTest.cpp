/*
 * Steers the static QLAdSystem from both sides, with calls as a game makes them and with events
 * raised by a scripted SDK, then compares the recorded strings in their exact order. Tests that
 * need a running library begin with Start, which also empties the records. The others call only
 * Init, or go straight to static helpers for consent ages, content ratings and logging.
 */
#include "AdsTest.h"

using namespace Engine;
using namespace QLCore::Ads;
using namespace AdsMediationIntegration;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

using AdSystemTest = AdsTest;

TEST_F(AdSystemTest, NothingIsLoadedBeforeTheSdkIsReady) {
    QLAdSystem::Init(Host, true);
    QLAdSystem::LoadAd(InterstitialPlace);
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre(
            HasSubstr("[AdService]</color> <color=#ed1c24>Trying to load ad enter before initialization."),
            HasSubstr("Trying to show ad enter before initialization.")));
    // Setup passes the user and the key to the SDK, but the host hears nothing until the SDK
    // itself reports that it is complete.
    QLAdSystem::Setup();
    EXPECT_THAT(Sdk->Calls, ElementsAre("user me", "start key"));
    EXPECT_THAT(TakeEvents(), IsEmpty());
    Sdk->InitializationCompleted().Raise();
    EXPECT_THAT(TakeEvents(), ElementsAre("ready"));
    QLAdSystem::LoadAd(InterstitialPlace);
    EXPECT_THAT(TakeEvents(), ElementsAre("request", "loading"));
}

TEST_F(AdSystemTest, ASecondReportOfTheSdksStartChangesNothing) {
    Start();
    int rewards = 0;
    // No video is ready yet, so the request is made first and GetReady supplies the ad afterwards.
    QLAdSystem::ShowAd(RewardedPlace, Make<Listener::BasicRewardedAdListener>([&] { ++rewards; }));
    Sdk->GetReady(ScriptedSdk::Video);
    Turn(0, 2);
    Host->Events.clear();
    // If this report attached the handlers again, the single Reward below would be recorded twice
    // and rewards would reach 2. The expected list also has no second "ready".
    Sdk->InitializationCompleted().Raise();
    Sdk->Reward();
    Sdk->Close(ScriptedSdk::Video);
    EXPECT_THAT(TakeEvents(), ElementsAre("reward", "closed", "available"));
    EXPECT_EQ(rewards, 1);
}

TEST_F(AdSystemTest, TheHostCanRefuseToLoadAndShowAds) {
    Start();
    Host->IsAllowing = false;
    QLAdSystem::LoadAd(InterstitialPlace);
    QLAdSystem::LoadAd(RewardedPlace);
    QLAdSystem::ShowInterstitialAd(InterstitialPlace, nullptr);

    class Refused final : public Listener::AShowRewardedAdListener {
    public:
        int Errors = 0;

        void OnAdShowingError(RawAdData&) override { ++Errors; }

        void OnUserEarnedRewardFromAd(RawAdData&) override {}
    };

    const auto listener = Make<Refused>();
    QLAdSystem::ShowAd(RewardedPlace, listener);
    // No turn runs between ShowAd and this check, so the listener must hear of the refusal before
    // ShowAd returns.
    EXPECT_EQ(listener->Errors, 1) << "inside the call";
    EXPECT_THAT(Sdk->Calls, IsEmpty());

    Host->IsAllowing = true;
    // With permission back, a banner must load without throwing, whereas an unknown type is an
    // error of the caller.
    QLAdSystem::LoadAd(Place("banner", AdConfig::AdPlacementType::Banner));
    EXPECT_THROW(QLAdSystem::LoadAd(Place("?", AdConfig::AdPlacementType::Unknown)), ArgumentOutOfRangeError);
}

TEST_F(AdSystemTest, TheNetworksGetThePlayersConsentAndAge) {
    QLAdSystem::Init(Host, true);
    QLAdSystem::SetUserConsent(false, "DE", 8, false, true);
    EXPECT_THAT(Sdk->Calls,
        ElementsAre("user me", "no consent", "do_not_sell=true", "is_child_directed=true",
            "is_deviceid_optout=false", "AppLovin_AgeRestrictedUser=true", "AdMob_TFCD=true",
            "AdMob_TFUA=true", "AdMob_MaxContentRating=MAX_AD_CONTENT_RATING_PG", "Meta_Mixed_Audience=true",
            "Mintegral_COPPA=true", "Partner_COPPA=true", "Vungle_coppa=true"));
    EXPECT_THAT(PluginCalls, ElementsAre("SetHasUserConsent false", "SetMixedAudience true",
                                 "setDataProcessingOptions [LDU] 0 0"));

    // Clearing both records shows that each SetUserConsent sends the full set again, the user id
    // included.
    Sdk->Calls.clear();
    PluginCalls.clear();
    QLAdSystem::SetUserConsent(true, "US", 14, true, true);
    // At 14 the flags part ways: the child-directed, TFCD and COPPA values turn false, while
    // AppLovin's age restriction stays true. The content rating rises from PG at 8 to T.
    EXPECT_THAT(Sdk->Calls,
        ElementsAre("user me", "consent", "do_not_sell=false", "is_child_directed=false",
            "is_deviceid_optout=true", "AppLovin_AgeRestrictedUser=true", "AdMob_TFCD=false",
            "AdMob_TFUA=false", "AdMob_MaxContentRating=MAX_AD_CONTENT_RATING_T", "Meta_Mixed_Audience=false",
            "Mintegral_COPPA=false", "Partner_COPPA=false", "Vungle_coppa=false"));
    EXPECT_THAT(PluginCalls, ElementsAre("SetHasUserConsent true", "SetMixedAudience false",
                                 "setDataProcessingOptions [LDU] 1 1000"));

    PluginCalls.clear();
    // Consent is still true, but the options list is now empty, and the recorder writes that as
    // "[]" with no numbers behind it.
    QLAdSystem::SetUserConsent(true, "us", 13, true, true);
    EXPECT_THAT(PluginCalls,
        ElementsAre("SetHasUserConsent true", "SetMixedAudience false", "setDataProcessingOptions []"));
}

TEST_F(AdSystemTest, AgesOfConsentFollowTheCountry) {
    const auto canConsent = &AdsMediationMediatorAdapter::UserCanConsentToAccessToData;
    EXPECT_TRUE(canConsent("FR", 15));
    EXPECT_FALSE(canConsent("DE", 15));
    EXPECT_TRUE(canConsent("BE", 13));
    EXPECT_TRUE(canConsent("BR", 13));
    // BR passes at 13 but "br" fails at 15, so the lookup heeds case, and a code it doesn't know
    // gets no lower age.
    EXPECT_FALSE(canConsent("br", 15)) << "not a country's code";
    EXPECT_FALSE(canConsent("", 15));
    EXPECT_TRUE(canConsent("JP", 16));

    const auto rating = &AdsMediationMediatorAdapter::GetAdmobContentRatingValue;
    // The same age gives different ratings on the two platforms: 16 means MA on Android but T on
    // an iPhone.
    EXPECT_EQ(rating(16, RuntimePlatform::Android), "MAX_AD_CONTENT_RATING_MA");
    EXPECT_EQ(rating(16, RuntimePlatform::IPhonePlayer), "MAX_AD_CONTENT_RATING_T");
    EXPECT_EQ(rating(2, RuntimePlatform::Android), "MAX_AD_CONTENT_RATING_G");
}

TEST_F(AdSystemTest, TheLogLevelLetsSomeLinesThrough) {
    const auto write = [](QLAdLogLevel level) {
        QLAdLogger::SetCurrentLevel(level);
        QLAdLogger::LogAd(QLAdLogType::Info, "info", "Tag");
        QLAdLogger::LogAd(QLAdLogType::Warning, "warning", "Tag");
        QLAdLogger::LogAd(QLAdLogType::Exception, "exception", "Tag");
    };
    write(QLAdLogLevel::None);
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
    // Of the three lines written at this level only the exception gets through, and it arrives as
    // an engine error.
    write(QLAdLogLevel::Exception);
    EXPECT_THAT(Logged(LogLevel::Error), SizeIs(1));
    EXPECT_THAT(Logged(LogLevel::Warning), IsEmpty());
    write(QLAdLogLevel::Verbose);
    EXPECT_THAT(Logged(LogLevel::Warning),
        ElementsAre("<b><color=#ee3d8a>[QLCore - Ads]</color></b> <color=#e3e6e5>[Tag]</color> "
                    "<color=#ebe549>warning</color>"));
}
