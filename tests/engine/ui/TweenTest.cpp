/*
 * Plays a fade of an image's alpha from 1 to 0, linear and one second long, so that alpha is 1
 * minus the time played. Turn advances the clock, and a counter on Completed tells an end that was
 * reached from one that was passed over. The other tests cover delays, loops, movement, filling
 * and the easing curves.
 */
#include "engine/ui/Tween.h"

#include "engine/scene/Scene.h"
#include "support/UiTest.h"

using namespace Engine;

namespace {

struct TweenTest : UiTest {
    Canvas& Screen = MakeCanvas("Screen");
    UiImage& Image = AddWidget<UiImage>(Screen.Node(), "Image");
    FadeTween& Fade = Image.Node().Add<FadeTween>();
    int Completions = 0;

    TweenTest() {
        Fade._easing = Easing::Linear;
        Fade._duration = 1;
        Fade._to = 0;
        Fade.Completed().Subscribe([this] { ++Completions; });
    }

    float Alpha() const { return Image.Color().A; }
};

TEST_F(TweenTest, PlaysForwardsAndBackwardsFromWhereItStands) {
    // A tween does not start by itself here: a second passes and nothing fades.
    Turn(1);
    EXPECT_EQ(Alpha(), 1);
    Fade.Play();
    Turn(0.75);
    EXPECT_FLOAT_EQ(Alpha(), 0.25f);
    // It turns round where it stands, at alpha 0.25, and gains 0.25 in the next quarter of a
    // second.
    Fade.PlayBackwards();
    Turn(0.25);
    EXPECT_FLOAT_EQ(Alpha(), 0.5f);
    Fade.Play();
    Turn(2);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_EQ(Completions, 1);
    Fade.Play();
    Turn(1);
    EXPECT_EQ(Completions, 1) << "There is nothing left to play.";
    Fade.Restart();
    EXPECT_EQ(Alpha(), 1);
    // Finishing jumps to the end and counts as a completion; rewinding goes back to the start,
    // stops and does not.
    Fade.Finish();
    EXPECT_EQ(Alpha(), 0);
    EXPECT_EQ(Completions, 2);
    Fade.Rewind();
    EXPECT_EQ(Alpha(), 1);
    EXPECT_FALSE(Fade.IsPlaying());
}

TEST_F(TweenTest, ARestartDoesNotMakeItFaster) {
    Fade.Play();
    Turn(0.25);
    Fade.Restart();
    Turn(0.25);
    // Only the time since the restart counts. If the first run were still going beside the new
    // one, alpha would be 0.5.
    EXPECT_FLOAT_EQ(Alpha(), 0.75f);
}

TEST_F(TweenTest, LoopsAndSwingsAfterItsDelay) {
    Fade._loops = 3;
    Fade._alternates = true;
    Fade._delay = 0.5f;
    Fade.Play();
    Turn(0.25);
    EXPECT_EQ(Alpha(), 1);
    // 1.75 seconds have passed, 0.5 of them as delay. The remaining 1.25 are one full loop and a
    // quarter of the second, which runs backwards from 0 to 0.25.
    Turn(1.5);
    EXPECT_FLOAT_EQ(Alpha(), 0.25f) << "On the way back.";
    // The third loop runs forwards again, so it ends at 0. Completed is raised once for all loops
    // together.
    Turn(2);
    EXPECT_FLOAT_EQ(Alpha(), 0);
    EXPECT_EQ(Completions, 1);
}

TEST_F(TweenTest, ContinuesWhileItsObjectIsInactive) {
    Fade.Play();
    // The time is counted on although the node is inactive, so half a second still halves the
    // alpha.
    Image.Node().SetActive(false);
    Turn(0.5);
    EXPECT_FLOAT_EQ(Alpha(), 0.5f);
    Destroy(Image.Node());
    Turn(0.1, 3);
    EXPECT_EQ(Completions, 0);
}

TEST_F(TweenTest, EachKindOfTweenChangesItsOwnProperty) {
    auto& move = Image.Node().Add<MoveTween>();
    move._from = Vector3(10, 0, 0);
    move._to = {10, 20, 0};
    move._playsWhenEnabled = true;
    // The component was already enabled when it was added, before its fields were set. Switching
    // the node off and on enables it again with the new values.
    Image.Node().SetActive(false);
    Image.Node().SetActive(true);
    move.Finish();
    EXPECT_EQ(Image.Rectangle().AnchoredPosition(), Vector2(10, 20));
    auto& fill = Image.Node().Add<FillTween>();
    fill._to = 0.5f;
    fill.Finish();
    EXPECT_EQ(Image.FillAmount(), 0.5f);
}

TEST_F(TweenTest, EasingsBeginAtZeroAndEndAtOne) {
    // OutBounce is the upper limit, so an easing declared after it would not be tested. The values
    // between 0 and 1 are not limited, as a curve may overshoot, but a hundredth of the way must
    // change the result by less than 0.25.
    for (int i = 0; i <= static_cast<int>(Easing::OutBounce); ++i) {
        const auto easing = static_cast<Easing>(i);
        EXPECT_NEAR(Ease(easing, 0), 0, 1e-5f) << i;
        EXPECT_NEAR(Ease(easing, 1), 1, 1e-5f) << i;
        // No jumps on the way.
        for (float x = 0; x < 1; x += 0.01f)
            EXPECT_LT(std::abs(Ease(easing, x + 0.01f) - Ease(easing, x)), 0.25f) << i << " at " << x;
    }
}

}
