/*
 * Plays screen transitions through a service and checks when the two task sources of a request
 * complete: the first once the screen is covered, the second once it is clear again. The fixture
 * registers the service and sets both tweens before the first turn, so they are in place from then
 * on. Time moves by the turns that a test asks for, and the fades are linear, so half a second
 * means an alpha of 0.5.
 */
#include "ui/transitions/TransitionEffect.h"

#include "foundation/services/ServiceLocator.h"
#include "support/UiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Transitions;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

// A black cover that fades in within one second and out within another.
class TransitionEffectTest : public UiTest {
protected:
    TransitionEffectTest() {
        ServiceLocator::Add(Service);
        Cover.SetAlpha(0);
        const auto fade = [this](float from, float to) {
            auto& tween = Cover.Node().Add<FadeTween>();
            tween._from = from;
            tween._to = to;
            tween._duration = 1;
            tween._easing = Easing::Linear;
            return Handle<Tween>(tween);
        };
        Effect._startAnimation = fade(0, 1);
        Effect._endAnimation = fade(1, 0);
        Turn();
    }

    const Ref<TransitionService> Service = Make<TransitionService>();
    CanvasGroup& Cover = AddWidget<CanvasGroup>(MakeCanvas("Screen"), "Cover");
    TransitionEffect& Effect = Cover.Node().Add<TransitionEffect>();
};

}

TEST_F(TransitionEffectTest, ATransitionCoversTheScreenAndThenUncoversIt) {
    // The second round shows that the cover is hidden again after a transition and that its tweens
    // restart from their first value.
    for (int round = 0; round < 2; ++round) {
        EXPECT_FALSE(Cover.Node().IsActive());
        const TaskSource<> covered;
        const TaskSource<> clear;
        Service->Transit(covered, clear);
        EXPECT_TRUE(Cover.Node().IsActive());
        Turn(0.5);
        EXPECT_FLOAT_EQ(Cover.Alpha(), 0.5f) << "Each transition plays from the start.";
        EXPECT_FALSE(covered.Task().IsCompleted());
        Turn(0.5);
        EXPECT_TRUE(covered.Task().IsCompleted());
        EXPECT_FLOAT_EQ(Cover.Alpha(), 1);
        Turn(0.5);
        EXPECT_FALSE(clear.Task().IsCompleted());
        // The continuation runs at the moment the task completes, so it proves that the cover is
        // hidden before the waiting code goes on.
        clear.Task().Then([this] { EXPECT_FALSE(Cover.Node().IsActive()); });
        Turn(0.5);
        EXPECT_TRUE(clear.Task().IsCompleted());
    }
}

TEST_F(TransitionEffectTest, ASecondRequestCoversTheScreenAgain) {
    // Sources 0 and 1 belong to the first request, 2 and 3 to the second.
    const TaskSource<> sources[4];
    Service->Transit(sources[0], sources[1]);
    Turn(1);
    Turn(0.5);
    // The request arrives at 1.5 seconds, when the cover is half gone. The screen is covered again
    // by 2.5, and both requests are clear at 3.5, so the first one has to wait for the second.
    Service->Transit(sources[2], sources[3]);
    Turn(1);
    EXPECT_TRUE(sources[2].Task().IsCompleted());
    EXPECT_FALSE(sources[1].Task().IsCompleted());
    Turn(1);
    EXPECT_TRUE(sources[1].Task().IsCompleted() && sources[3].Task().IsCompleted());
}

TEST_F(TransitionEffectTest, DestroyingTheCoverCompletesItsTransition) {
    const TaskSource<> covered;
    const TaskSource<> clear;
    Service->Transit(covered, clear);
    // The cover disappears before it has played at all. Both tasks must still complete, or code
    // that waits for them would hang.
    Destroy(Cover.Node());
    Turn();
    EXPECT_TRUE(covered.Task().IsCompleted() && clear.Task().IsCompleted());
}
