#include "content/Game.h"
#include "engine/scene/Scene.h"
#include "engine/ui/DropDown.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/preview/AnimationSceneOrchestrator.h"
#include "support/UiTest.h"

namespace {

using namespace Engine;
using Quenlow::Zimbary::AnimationPreview::AnimationSceneOrchestrator;
using Quenlow::Zimbary::Gameplay::MovementController::RemoteInterpolator;

class AnimationsTest : public UiTest {};

TEST_F(AnimationsTest, TheAnimationSceneOpensAloneAndACopyFollowsTheCharacter) {
    Content::Register();
    Content::StartScene("animations");
    Turn(0.02, 5);
    const Handle<AnimationSceneOrchestrator> scene = FindAny<AnimationSceneOrchestrator>();
    for (const int mode : {1, 0, 2}) {
        scene->_previewModeDropdown->SetValue(mode);
        Turn(0.02, 5);
    }
    Input().Write("<Keyboard>/d", 1);
    Turn(0.02, 100);
    Input().Write("<Keyboard>/d", 0);
    Turn(0.02, 100);
    const Vector3 place = scene->_context.Character->Transform().Position();
    EXPECT_GT(Length(place), 3);
    EXPECT_LT(Distance(FindAny<RemoteInterpolator>()->Transform().Position(), place), 0.1f);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
