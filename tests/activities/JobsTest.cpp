/*
 * Checks what a paid job changes for the local player: which objects are visible, what the job
 * clock shows, how much is earned and whether leaving needs a confirmation. Work and StopWorking
 * dispatch the message that a server would send, and the player's state and the listening
 * components follow from it. Time moves just by Turn or AddTime, so each expected amount can be
 * computed from the seconds that a test lets pass.
 */
#include "activities/jobs/ActivityHudController.h"
#include "activities/jobs/ExitZoneActivityBehavior.h"
#include "activities/jobs/ShiftClock.h"
#include "activities/visibility/ActivityVisibilityRule.h"
#include "activities/visibility/ElementVisibility.h"
#include "player/PlayersTest.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/messages/ActivityMessage.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ActivitySystem::ActivityId;
using ActivitySystem::ExitZoneActivityBehavior;
using ActivitySystem::UI::ActivityHudController;
using Entities::Messages::ActivityMessage;
using VisibilityRules::ActivityVisibilityRule;
using VisibilityRules::ElementVisibility;
using WalletSystem::Currency;

class JobsTest : public PlayersTest {
protected:
    // Gives the local player a job, as the server does. It pays this many gems a minute for this many
    // seconds.
    void Work(int gems, int seconds) {
        ActivityMessage::ActivityDetails details;
        details.RewardPerMinute = {Currency::HardCurrency, gems};
        details.StartTimestamp = 1000;
        // The end is the start plus the paid seconds: Work(10, 125) lasts from 1000 to 1125.
        details.ExpectedEndTimestamp = 1000 + seconds;
        Dispatch(Make<ActivityMessage>(Me(), ActivityId::Bartender, details));
    }

    // A message without an activity ends the job.
    void StopWorking() { Dispatch(Make<ActivityMessage>(Me(), std::nullopt)); }

private:
    EntityId Me() const { return Players->GetLocalPlayer()->Entity()->Id(); }

    void Dispatch(const Ref<ActivityMessage>& message) {
        Entities->Dispatcher().Dispatch(message);
        // Two frames of zero length let the message take effect without using up paid time.
        Turn(0, 2);
    }
};

TEST_F(JobsTest, ObjectsAreShownDependingOnThePlayersJob) {
    const auto add = [](const char* name, bool byDefault, bool atWork) {
        SceneNode& node = NewNode(name);
        // The node is off while the rule is filled in, so the component meets a complete rule when
        // it starts.
        node.SetActive(false);
        const auto rule = Make<ActivityVisibilityRule>();
        rule->_defaultVisibility = byDefault;
        // Overrides the default for this job; without a job the default applies.
        rule->_rules.Set(ActivityId::Bartender, atWork);
        node.Add<ElementVisibility>()._resolvers = {rule};
        node.SetActive(true);
        return Handle<SceneNode>(node);
    };
    const Handle<SceneNode> tools = add("Tools", false, true);
    const Handle<SceneNode> advertisement = add("Advertisement", true, false);
    EXPECT_TRUE(tools->IsActive()) << "nobody knows yet whether he works";
    Enter();
    EXPECT_FALSE(tools->IsActive());
    EXPECT_TRUE(advertisement->IsActive());
    Work(10, 300);
    EXPECT_TRUE(tools->IsActive());
    EXPECT_FALSE(advertisement->IsActive());
    // One listener is destroyed while it is off. The next messages must still reach the other.
    Destroy(advertisement);
    StopWorking();
    EXPECT_FALSE(tools->IsActive());
    Work(10, 300);
    EXPECT_TRUE(tools->IsActive()) << "it was off, and still listens";
}

TEST_F(JobsTest, TheClockCountsThePaidTimeDownAndShowsEachEarning) {
    Enter();
    SceneNode& root = NewNode("Clock");
    root.SetActive(false);
    auto& clock = root.Add<ActivityHudController>();
    clock._timer = root.AddChild("Timer").Add<UiText>();
    clock._earningText = root.AddChild("Pay").Add<UiText>();
    clock._completedState = root.AddChild("Completed");
    clock._earningNotification = root.AddChild("Earning");
    // The clock switches this on at each earning, so it has to begin switched off.
    clock._earningNotification->SetActive(false);

    root.SetActive(true);
    EXPECT_TRUE(clock._completedState->IsActive()) << "without a job nothing is left to do";
    root.SetActive(false);

    Work(10, 125);
    root.SetActive(true);
    EXPECT_FALSE(clock._completedState->IsActive());
    EXPECT_EQ(clock._earningText->Text(), "+10");
    Turn(0.5);
    // 124.5 seconds are left, and the fraction is cut off: 2 minutes and 4 seconds.
    EXPECT_EQ(clock._timer->Text(), "02:04");
    Turn(1, 59);
    // 59.5 seconds have passed, so the first minute is not yet paid. The next half second
    // completes it.
    EXPECT_FALSE(clock._earningNotification->IsActive());
    Turn(0.5);
    EXPECT_TRUE(clock._earningNotification->IsActive());
    // Switched off by hand, so that its next appearance can be noticed.
    clock._earningNotification->SetActive(false);

    // When the clock is shown again, it repeats the news of the first minute, and its time goes on where it
    // stopped.
    root.SetActive(false);
    Turn(1, 10);
    root.SetActive(true);
    EXPECT_TRUE(clock._earningNotification->IsActive());
    // The ten hidden seconds are not taken off; with them the timer would be near 00:55.
    EXPECT_EQ(clock._timer->Text(), "01:04");
    // More than the rest of the shift, so the timer must stop at zero.
    Turn(1, 66);
    EXPECT_TRUE(clock._completedState->IsActive());
    EXPECT_EQ(clock._timer->Text(), "00:00");
}

TEST_F(JobsTest, AShiftNeverEarnsMoreThanItPays) {
    const LocalPlayerController& player = Enter();
    // No job clock of the HUD exists here, so this component has to move the shift on.
    player.Root()->Add<ActivitySystem::ShiftClock>();
    Work(10, 120);
    Turn(70);
    const auto& shift = *player.ActivityTracker();
    // 70 seconds contain one full minute, and a begun minute pays nothing yet.
    EXPECT_EQ(shift.TotalEarned()[Currency::HardCurrency], 10);
    // As while a laptop sleeps.
    Turn(600);
    // The job pays for 2 minutes, so 20 gems is the limit although one step brought ten minutes.
    EXPECT_EQ(shift.TotalEarned()[Currency::HardCurrency], 20);
}

TEST_F(JobsTest, APaidPlayerMustConfirmThatHeLeaves) {
    using Utils::ServiceLocator;
    Enter();
    // A screen manager that cannot show anything.
    auto& screens = NewNode("Screens").Add<Quenlow::ScreenFlow::ScreenManager>();
    ServiceLocator::Add(Ref<Quenlow::ScreenFlow::ScreenManager>(&screens));
    ServiceLocator::Add(Make<Main::ScreenRegistry>());
    std::string outcome;
    const auto leave = [&] {
        // Cleared for each call, and the callbacks append: if both ran, the outcome would hold
        // both words.
        outcome.clear();
        const auto say = [&outcome](const char* word) {
            return [&outcome, word] {
                outcome += word;
                return CompletedTask();
            };
        };
        Await(ExitZoneActivityBehavior::ExitWithConfirmation(say("gone"), say("still here")));
        return outcome;
    };
    // Without a job there is nothing to lose, so no question is asked.
    EXPECT_EQ(leave(), "gone");
    Work(10, 60);
    EXPECT_EQ(leave(), "still here") << "a question that nobody can see is no consent";
    // Completes the 60 paid seconds, after which leaving needs no confirmation again.
    Players->GetLocalPlayer()->ActivityTracker()->AddTime(60);
    EXPECT_EQ(leave(), "gone");
}
