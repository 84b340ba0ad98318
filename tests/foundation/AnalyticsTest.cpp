/*
 * Checks the way of analytics events from sending to the loggers, and the parameters they carry.
 * Sent events wait in a queue until the manager has started. They are then logged one per turn at
 * most, with a pause of about a tenth of a second between them. Immediate sending, sending from
 * another thread and disabling the manager get round that queue. Each logger receives an event
 * together with default parameters, which are gathered from the app, the platform and the device.
 */
#include "engine/device/DeviceInfo.h"
#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/DefaultParametersProvider.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "foundation/analytics/events/AdEvents.h"
#include "foundation/analytics/events/TransactionEvent.h"
#include "support/EngineTest.h"

namespace {

using namespace Vostra::VXCore::Analytics;
using namespace Vostra::VXCore::Analytics::DefaultEvents;
using Engine::Make;
using Engine::Ref;
using Engine::Task;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

class Happened final : public BaseAnalyticsEvent {
public:
    // By default the event is meant for all loggers. A logger gets an event if their flags have a
    // bit in common.
    explicit Happened(std::string name, int flags = AnalyticsManager::AllTrackersFlag)
        : _name(std::move(name))
        , _flags(flags) {}

    int Flags() const override { return _flags; }

    std::string Name() const override { return _name; }

private:
    const std::string _name;
    const int _flags;
};

// Records the events that it gets, and the thread.
class Notebook final : public Engine::Counted, public IAnalyticsLogger {
public:
    explicit Notebook(int flag)
        : _flag(flag) {}

    void Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) override {
        // Failing comes before recording, so a failed event leaves no trace in Names.
        if (Fails)
            throw Engine::IoError("The pencil broke.");
        Names.push_back(analyticsEvent.Name());
        // The copy is taken before the removal and so shows what this logger was given. The
        // removal works on the caller's object, which the next logger sees.
        Defaults = defaultParameters;
        defaultParameters.Remove("deviceId");
        Thread = std::this_thread::get_id();
    }

    int GetLoggerFlag() const override { return _flag; }

    std::vector<std::string> Names;
    AnalyticsParameters Defaults;
    std::thread::id Thread;
    bool Fails = false;

private:
    const int _flag;
};

// One object plays all three provider roles, so the tests pass it three times to Init and can
// replace any single role by null.
class App final : public Engine::Counted,
                  public AnalyticsLoggersProviderBase,
                  public IAnalyticsAppInfoProvider,
                  public IAnalyticsPlatformInfoProvider {
public:
    std::vector<Ref<IAnalyticsLogger>> GetLoggersList() override { return Loggers; }

    // The start of the manager waits for this task, so a test can hold it back through Ready.
    Task<> Init() override { return Ready.Task(); }

    AnalyticsAppInfo GetAppInfo() override {
        // The capitals are deliberate input: the expected parameters have most of these texts in
        // lower case, such as "usera" for "UserA", but keep "Free".
        AnalyticsAppInfo info("Main", "", AnalyticsAppInfo::MarketType::GooglePlay, "UserA", 2, "None", false,
            "Gold", 30, "1.0B", "pt", true, "", "Group", "Free", 3, 4);
        info.CustomDefaultParameters = Custom;
        return info;
    }

    Engine::OrderedMap<DefaultEventsTypes, int> GetDefaultEventsRevision() override {
        // Only this type of event has an entry. Others have revision 0.
        return {{DefaultEventsTypes::SignUpEvent, 3}};
    }

    AnalyticsPlatformInfo GetPlatformInfo() override {
        using Vostra::VXCore::Utils::DeviceInfoUtils::DeviceInfoUtils;
        return {
            DeviceInfoUtils::DeviceTypeEnum::Tablet, "ID", "Lisbon", "Maker", "PT", "ANDROID", "Os", "12"};
    }

    Engine::TaskSource<> Ready;
    std::vector<Ref<IAnalyticsLogger>> Loggers;
    AnalyticsParameters Custom;
};

class AnalyticsTest : public EngineTest {
protected:
    AnalyticsTest() {
        // The order matters: the first logger is called before the second and can change the
        // parameters that the second gets.
        Provider->Loggers = {First, Second};
        // Most tests need no wait at the start, so its task is already completed here. A test that
        // wants one puts in a new source.
        Provider->Ready.TrySetResult();
    }

    void Begin() { Await(Hub->Init(Provider, Provider, Provider, nullptr)); }

    static void Send(const std::string& name) { Make<Happened>(name)->Send(); }

    const Ref<AnalyticsManager> Hub = AnalyticsManager::Instance();
    const Ref<App> Provider = Make<App>();
    // All bits of -1 are set, so this logger takes every event whose flags are not 0. The second
    // takes those with the bit of value 2.
    const Ref<Notebook> First = Make<Notebook>(-1);
    const Ref<Notebook> Second = Make<Notebook>(2);
};

TEST_F(AnalyticsTest, EventsWaitForTheStartAndAreThenLoggedOneByOne) {
    // The fixture has completed the old source, so a new one is needed to keep the start pending.
    Provider->Ready = {};
    const Task<> start = Hub->Init(Provider, Provider, Provider, nullptr);
    Send("a");
    Send("b");
    Turn(1, 3);
    EXPECT_THAT(First->Names, IsEmpty());

    Provider->Ready.TrySetResult();
    Await(start);
    EXPECT_THAT(First->Names, IsEmpty());
    // Completing the start logs nothing by itself. The first event goes out in the next turn.
    Turn();
    EXPECT_THAT(First->Names, ElementsAre("a"));
    Turn(0.09);
    EXPECT_THAT(First->Names, ElementsAre("a"));
    // The pause ends between 0.09 and 0.11 seconds after "a", which is why "b" appears now and not
    // one step earlier.
    Turn(0.02);
    EXPECT_THAT(First->Names, ElementsAre("a", "b"));

    // The pause after the last event also delays events that are sent meanwhile.
    Turn(0.05);
    Send("c");
    // Counted from "b", 0.05 + 0.04 makes 0.09 seconds, so "c" still waits. The next step makes it
    // 0.11.
    Turn(0.04);
    EXPECT_THAT(First->Names, ElementsAre("a", "b"));
    Turn(0.02);
    EXPECT_THAT(First->Names, ElementsAre("a", "b", "c"));

    Turn(0.2);
    Turn(0.2);
    // The pause has long passed, yet sending only puts the event into the queue. The next turn
    // logs it.
    Send("d");
    EXPECT_EQ(First->Names.size(), 3u);
    Turn();
    EXPECT_EQ(First->Names.size(), 4u);
}

TEST_F(AnalyticsTest, FlagsChooseTheLoggers) {
    Begin();
    // Flags of 0 share no bit even with -1, so nobody logs that event. 1 reaches the first logger,
    // and 2 reaches both.
    for (const int flags : {0, 1, 2})
        Make<Happened>(std::to_string(flags), flags)->SendImmediate();
    EXPECT_THAT(First->Names, ElementsAre("1", "2"));
    EXPECT_THAT(Second->Names, ElementsAre("2"));
}

TEST_F(AnalyticsTest, AFailingLoggerDoesNotStopTheOthers) {
    Begin();
    First->Fails = true;
    Send("a");
    Send("b");
    // Each step is longer than the pause, so both events have had their turn.
    Turn(0.2, 3);
    EXPECT_THAT(Second->Names, ElementsAre("a", "b"));
    EXPECT_THAT(Logged(Engine::LogLevel::Exception), testing::Contains(HasSubstr("The pencil broke.")));
}

TEST_F(AnalyticsTest, EventsFromOtherThreadsAreLoggedAtOnce) {
    Begin();
    Send("waits");
    // The event overtakes the one that waits, as no turn happens here. Joining first ensures that
    // the thread has finished with the logger before the test reads it.
    std::thread([] { Send("now"); }).join();
    EXPECT_THAT(First->Names, ElementsAre("now"));
    EXPECT_NE(First->Thread, std::this_thread::get_id());
}

TEST_F(AnalyticsTest, DisablingLogsAllWaitingEvents) {
    Begin();
    for (const char* name : {"a", "b", "c"})
        Send(name);
    // This turn logs "a" and begins a pause, so "b" and "c" are still waiting when the manager is
    // disabled.
    Turn();
    Hub->OnDisable();
    EXPECT_THAT(First->Names, ElementsAre("a", "b", "c"));

    // The pause that has begun neither stops nor doubles the following events.
    Send("d");
    Send("e");
    Turn();
    EXPECT_THAT(First->Names, ElementsAre("a", "b", "c", "d"));
    Turn(0.11);
    EXPECT_EQ(First->Names.size(), 5u);
    // Two more turns would reveal an event that was logged a second time.
    Turn(0.2, 2);
    EXPECT_EQ(First->Names.size(), 5u);
}

TEST_F(AnalyticsTest, TheStartFailsIfAProviderIsMissing) {
    // The failure is read at once, so a refused start must return a task that has already ended.
    const auto messageOf = [](const Task<>& task) { return Engine::MessageOf(task.Failure()); };
    EXPECT_EQ(messageOf(Hub->Init(nullptr, Provider, Provider, nullptr)),
        "AnalyticsLoggersProvider id NULL. Fill it with an object that extends "
        "AnalyticsLoggersProviderBase.");
    EXPECT_EQ(messageOf(Hub->Init(Provider, nullptr, Provider, nullptr)), "AppInfoProvider is null.");
    EXPECT_EQ(messageOf(Hub->Init(Provider, Provider, nullptr, nullptr)), "PlatformInfoProvider is null.");
    // Two of the attempts were given the loggers, but this message must appear exactly once.
    EXPECT_THAT(
        Logged(Engine::LogLevel::Error), testing::Contains("Error adding Logger with mask '-1'").Times(1));

    // A failed start does not lose events: this one stays in the queue until a later start
    // succeeds.
    Send("still waits");
    Begin();
    Turn();
    EXPECT_THAT(First->Names, ElementsAre("still waits"));
}

TEST_F(AnalyticsTest, EventsCarryParametersOfAppUserAndDevice) {
    using namespace std::chrono;
    // The fixed time makes "createdAt" predictable. It is expected with the month first, as
    // 03/07/2024.
    Engine::Clock::SetUtcNow(sys_days(2024y / 3 / 7) + 15h + 4min + 5s);
    Engine::Part<Engine::DeviceInfo>().SetInternetReachability(Engine::Reachability::LocalNetwork);
    // The three keys test who wins. A custom value replaces that of the app, as for "userGroup",
    // but gives way to that of the platform, as for "platform". The latter is overwritten in place
    // and so stands before "more", ahead of the other device parameters.
    Provider->Custom = {{"userGroup", "Custom"}, {"platform", "Custom"}, {"more", "Custom"}};
    Begin();
    Make<Happened>("a")->SendImmediate();
    // Values other than text carry their type in front, as in "Integer:2". The matcher also checks
    // the order of the parameters.
    EXPECT_THAT(First->Defaults,
        ElementsAre(Pair("currentScreen", "main"), Pair("previousScreen", ""),
            Pair("sourceAppMarket", "googleplay"), Pair("userId", "usera"),
            Pair("cumulativePurchases", "Integer:2"), Pair("mediaNetwork", "none"),
            Pair("activeSubscriptionSku", ""), Pair("activeSubscriptionPeriod", "Integer:-1"),
            Pair("appVersion", "1.0b"), Pair("appLocale", "pt"), Pair("isLoggedIn", "Boolean:True"),
            Pair("createdAt", "03/07/2024 15:04:05"), Pair("userGroup", "Custom"),
            Pair("subscriptionStatus", "Free"), Pair("progressionLevel", "Integer:3"),
            Pair("numberOfFriendsInRoom", "Integer:4"), Pair("platform", "android"), Pair("more", "Custom"),
            Pair("timezone", "lisbon"), Pair("manufacturer", "maker"), Pair("systemLocale", "pt"),
            Pair("systemOsName", "os"), Pair("systemOsVersion", "12"), Pair("internetStatus", "wifi"),
            Pair("deviceType", "tablet"), Pair("deviceId", "id")));
    // The first logger has removed it for those after it.
    EXPECT_FALSE(Second->Defaults.Contains("deviceId"));
}

TEST_F(AnalyticsTest, TheLibrarysEventsHaveTheRevisionsOfTheGame) {
    const auto signUp = Make<SignUpEvent>(true, AccountFailure::Reason::None);
    EXPECT_EQ(signUp->Revision(), 0);
    Begin();
    // The same event object now gives another revision, so it is looked up when asked for and not
    // stored when the event is made.
    EXPECT_EQ(signUp->Revision(), 3);
    EXPECT_EQ(Make<SignOutEvent>()->Revision(), 0);
}

TEST_F(AnalyticsTest, AccountEventsGiveAReason) {
    using enum AccountFailure::Reason;
    // A successful sign-up leaves out the reason, whatever it was given.
    EXPECT_THAT(Make<SignUpEvent>(true, Unknown)->Parameters, ElementsAre(Pair("success", "Boolean:True")));
    // A reason outside the enumeration is reported as "unknown". Linking credentials, below, gives
    // a reason even on success.
    EXPECT_THAT(Make<SignUpEvent>(false, static_cast<AccountFailure::Reason>(9))->Parameters,
        ElementsAre(Pair("success", "Boolean:False"), Pair("failureReason", "unknown")));
    EXPECT_THAT(Make<LinkCredentialsEvent>(CredentialType::Type::Email, true, None)->Parameters,
        ElementsAre(
            Pair("credentialType", "email"), Pair("success", "Boolean:True"), Pair("failureReason", "none")));
    EXPECT_EQ(CredentialType::EnumToString(static_cast<CredentialType::Type>(7)), "");
}

TEST_F(AnalyticsTest, AdEventsContainTheRevenueOnlyAfterTheAdWasShown) {
    using namespace Scripts::DefaultEvents::Ads;
    // The latency is too large for 32 bits and must come out as a long. The network is left unset,
    // and its parameter is still sent, as an empty text.
    const AdParameters ad = {.AdType = "rewarded",
        .Location = "shop",
        .OpportunityId = "o1",
        .AdProviderName = "provider",
        .Precision = "exact",
        .LatencyMillis = 5'000'000'000,
        .PublisherRevenue = 0.25,
        .CreativeId = "c1"};
    // Revenue and precision are set in the ad but missing here, because caching comes before
    // showing. The closed ad below has both.
    EXPECT_THAT(Make<AdCacheCompletedEvent>(ad)->Parameters,
        ElementsAre(Pair("opportunityId", "o1"), Pair("location", "shop"), Pair("adType", "rewarded"),
            Pair("adProvider", "provider"), Pair("adNetwork", ""), Pair("latencyMillis", "Long:5000000000"),
            Pair("creativeId", "c1")));
    EXPECT_THAT(Make<AdClosedEvent>(ad)->Parameters.Keys(),
        ElementsAre("opportunityId", "location", "adType", "adProvider", "adNetwork", "publisherRevenue",
            "precision", "latencyMillis", "creativeId"));
    EXPECT_EQ(Make<AdImpressionEvent>(ad)->Parameters.At("publisherRevenue"), "Double:0.25");
}

}
