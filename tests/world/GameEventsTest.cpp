/*
 * Builds analytics events and compares the name and parameters they carry with the exact text
 * expected. A helper flattens an event into one line, so a renamed key, a changed value format or
 * a different parameter order makes a test fail. The later tests cover events whose parameters are
 * computed from lists, colours or calls made after construction.
 */
#include "world/analytics/ActivityEvents.h"
#include "world/analytics/ChatMessageEvent.h"
#include "world/analytics/ChooseServerEvent.h"
#include "world/analytics/DarkZoneEvent.h"
#include "world/analytics/ExternalAppOpenAnalyticsEvent.h"
#include "world/analytics/FriendshipStatusEvent.h"
#include "world/analytics/HoldablesEvent.h"
#include "world/analytics/PlayerAppearanceEvent.h"
#include "world/analytics/PrivateServerEvents.h"
#include "world/analytics/ReportPlayerEvent.h"
#include "world/analytics/ScreenFlowEvent.h"
#include "world/analytics/VisitFriendEvent.h"
#include "world/analytics/WishEvents.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent;
using Engine::Make;
using Quenlow::Zimbary::Gameplay::Server::Generated::ChannelType;
using testing::ElementsAre;
using testing::Pair;

// The name and the parameters of the event that the loggers get.
template <class Event, class... Arguments>
std::string Describe(const Arguments&... arguments) {
    // The parameters are written in the order in which the event holds them, so that order is part
    // of each expected text.
    const auto event = Make<Event>(arguments...);
    std::string text = event->Name();
    for (const auto& [name, value] : event->Parameters)
        text += " " + name + "=" + value;
    return text;
}

TEST(GameEventsTest, EventsHaveTheExpectedNamesAndParameters) {
    using Status = FriendshipStatusEvent::FriendshipRequestStatus;
    using Origin = HoldablesEvent::HoldableOriginType;
    using namespace ChooseThemeFlow;
    EXPECT_EQ(Describe<ChatMessageEvent>(ChannelType::ROOM), "first_chat_message channelType=Room");
    EXPECT_EQ(Describe<DarkZoneEvent>("NightClub"), "dark_zone darkZoneName=NightClub");
    EXPECT_EQ(Describe<FriendshipStatusEvent>(FriendshipStatusParameters{"u1", Status::SendRequest}),
        "friendship_status friendID=u1 friendshipRequestStatus=SendRequest");
    // Numbers and truth values carry their type in front, as in Integer:100005 or Boolean:False,
    // while texts and the names of enum values stand alone.
    EXPECT_EQ(Describe<HoldablesEvent>(HoldablesParameters{100005, Origin::HotBar}),
        "holdables holdableId=Integer:100005 origin=HotBar");
    // Commas and spaces in the motive and the explanation pass through unchanged.
    EXPECT_EQ(Describe<ReportPlayerEvent>("u1", "Spam,Other", "He sings"),
        "report_player reportedPlayerId=u1 motive=Spam,Other explanation=He sings");
    EXPECT_EQ(Describe<ScreenFlowEvent>("Store"), "screen_flow screenName=Store");
    EXPECT_EQ(Describe<VisitFriendEvent>("u1", false), "visit_friend friendId=u1 success=Boolean:False");
    EXPECT_EQ(Describe<PrivateServer::EnteredPrivateServerEvent>(800001),
        "entered_private_server theme=Integer:800001");
    EXPECT_EQ(Describe<ChooseServerEvent>(ServerThemeType::Apocalyptic, 800002),
        "choose_server serverType=Apocalyptic theme=Integer:800002");
    // The activity is given as the number 0 and reported by its name.
    EXPECT_EQ(Describe<Activity::ActivityStartedEvent>(0), "activity_started activityId=Bartender");
}

TEST(GameEventsTest, AShiftAtTheBarListsItsTasks) {
    Activity::BartenderActivityEndParameters parameters;
    parameters.AmountOfMoneyMade = 12;
    parameters.TotalTimePlayedInSeconds = 90;
    // The key is new, so its entry comes after the ones that the event always writes. The
    // delivered orders were not set and are still listed as 0. The amounts have no type in front
    // here.
    parameters.QuantityOfTasksDoneByKey["stationsCleaned"] = 2;
    EXPECT_EQ(Describe<Activity::BartenderActivityEndEvent>(parameters),
        "activity_end activityId=Bartender amountOfCoinsMade=12 totalTime=90 ordersDelivered=0 "
        "stationsCleaned=2");
}

TEST(GameEventsTest, AnAppearanceListsItsOutfitAndColours) {
    // Each colour channel becomes two hex digits: 1 is padded to 01 and 171 is AB, which gives
    // 01AB00. The fourth channel of the skin, 10, is left out. The outfit keeps the given order
    // and isn't sorted.
    const EquipOutfitParameters parameters = {
        {0.25F, {255, 255, 255, 10}, {1, 171, 0}}, {300007, 300001}, "EquipScreen"};
    EXPECT_EQ(Describe<PlayerAppearanceEvent>(parameters),
        "player_appearance playerOutfit=300007,300001 bodyType=Double:0.25 skinToneV2=FFFFFF "
        "hairColorV2=01AB00 origin=EquipScreen");
    // Without any clothes the parameter is an empty text.
    EXPECT_EQ(Make<PlayerAppearanceEvent>(EquipOutfitParameters())->Parameters.At("playerOutfit"), "");
}

TEST(GameEventsTest, AnAppOpenEventGetsItsParametersWhenItIsFinished) {
    const auto event = Make<ExternalAppOpenAnalyticsEvent>("banner", "app");
    // Nothing is written before the event is finished, so an event read too early has no
    // parameters.
    EXPECT_TRUE(event->Parameters.IsEmpty());
    event->SetOpenType("app");
    event->Finish();
    // Finishing again replaces the open type and doesn't add a second entry, so the list still has
    // three pairs. The origin and the app name come from the constructor.
    event->SetOpenType("store");
    event->Finish();
    EXPECT_THAT(event->Parameters,
        ElementsAre(Pair("openType", "store"), Pair("origin", "banner"), Pair("externalAppName", "app")));
}

}
