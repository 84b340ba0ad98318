/*
 * Checks two helpers for the user interface: a routine that fades a group over time, and a scope
 * that disables a control for as long as it exists.
 */
#include "foundation/scene/CanvasGroupUtils.h"
#include "foundation/scene/DisabledScope.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;

class CanvasHelpersTest : public EngineTest {};

TEST_F(CanvasHelpersTest, AFadeFollowsItsCurveAndEndsExactly) {
    auto& group = NewNode("Group").Add<CanvasGroup>();
    int endings = 0;
    group.StartRoutine(CanvasGroupUtils::Fade(group, 0, 1, 1, [&] { ++endings; }));
    EXPECT_EQ(group.Alpha(), 0);
    Turn(0.25);
    // The curve is 3t² - 2t³: a quarter of the way gives 0.1875 - 0.03125 = 0.15625.
    EXPECT_FLOAT_EQ(group.Alpha(), 0.15625f);
    Turn(0.25);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
    EXPECT_EQ(endings, 0);
    // These steps go past the end, to 1.25 seconds. The value must still be exactly 1 and the
    // ending be reported once.
    Turn(0.25, 3);
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_EQ(endings, 1);

    // Without a duration the final value is set at once, before any turn.
    group.StartRoutine(CanvasGroupUtils::Fade(group, 1, 0.3f, 0));
    EXPECT_EQ(group.Alpha(), 0.3f);
}

TEST_F(CanvasHelpersTest, DisabledScopesNestAndMayOutliveTheirControl) {
    auto& button = NewNode("Button").Add<Button>();
    auto& group = NewNode("Group").Add<CanvasGroup>();
    {
        const DisabledScope outer(button);
        const DisabledScope ofGroup(group);
        {
            const DisabledScope inner(button);
        }
        // The inner scope has ended, but the outer one still holds the button disabled.
        EXPECT_FALSE(button.Interactable());
        EXPECT_FALSE(group.IsInteractable());
    }
    EXPECT_TRUE(button.Interactable());
    EXPECT_TRUE(group.IsInteractable());

    // This scope ends after its button is destroyed, so its destructor must not touch the control
    // without checking.
    const DisabledScope left(button);
    DestroyNow(button.Node());
}
