#include "content/avatar/Anatomy.h"
#include "content/avatar/View.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "localization/TestTexts.h"
#include "player/cameras/CameraService.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using Content::Avatar::Bone;
using Quenlow::Zimbary::Gameplay::Avatar::CharacterView;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraService;
using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

// A person who looks along +z.
class FigureTest : public EngineTest {
protected:
    FigureTest() {
        ServiceLocator::Add(Make<CameraService>());
        SceneNode& root = NewNode("Person");
        root.SetActive(false);
        View = Content::Avatar::BuildView(root, root, root);
        root.SetActive(true);
        TurnUntil([this] { return View->IsReady(); });
    }

    Vector3 PlaceOf(Bone bone) const {
        return View->Node().FindDescendant(Content::Avatar::NameOf(bone))->Transform().Position();
    }

    Handle<CharacterView> View;
};

TEST_F(FigureTest, ThePersonAimsWithOneHandOrWithBoth) {
    const auto rigging = View->GetInChildren<Quenlow::Zimbary::Gameplay::Player::PlayerRigging>();
    const auto weapon = Make<WeaponItem>();
    const auto expectAim = [&](const Vector3& target) {
        rigging->ShooterTarget()->Transform().SetPosition(target);
        Turn(0.02, 10);
        // The weapon points in the direction of the forearm.
        const Vector3 elbow = PlaceOf(Bone::RightForearm);
        const Vector3 forearm = Normalized(PlaceOf(Bone::RightHand) - elbow);
        EXPECT_GT(Dot(forearm, Normalized(target - elbow)), 0.95f);
    };
    View->StartShooterMode(*weapon, 0.1f);
    expectAim({1, 1.5f, 6});
    expectAim({-1, 0.5f, 6});
    View->LeaveShooterMode();
    Turn(0.02, 2);
    EXPECT_LT(PlaceOf(Bone::RightHand).y, PlaceOf(Bone::RightForearm).y) << "the arm hangs down again";

    weapon->IsTwoHanded = true;
    weapon->LeftHandTargetPosition = {-0.05f, -0.2f, 0.05f};
    View->StartShooterMode(*weapon, 0.1f);
    expectAim({0, 1.3f, 6});
    EXPECT_LT(Distance(PlaceOf(Bone::LeftHand), PlaceOf(Bone::RightHand)), 0.3f);

    // The service is removed first when the game ends.
    ServiceLocator::Remove<CameraService>(Quenlow::Zimbary::Gameplay::Utils::AutoDispose::Yes);
    Turn(0.02);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(FigureTest, TheShadowOnTheGroundCanBeHidden) {
    const SceneNode& shadow = View->_shadowDecalProjector->Node();
    View->HideBlobShadows();
    EXPECT_FALSE(shadow.IsActive()) << "as for a sitting player";
    View->ShowBlobShadows();
    EXPECT_TRUE(shadow.IsActive());
}

TEST_F(FigureTest, TheProgressBarOverTheHeadIsShownAndHidden) {
    // The longest unit of all languages.
    TestTexts::Use(R"(<s name="TimeAbbreviationSeconds">dtk</s>)");
    const auto bar = View->_interactionProgressBar;
    EXPECT_FALSE(bar->Node().IsActive());
    View->StartInteractionProgress(1, {});
    Turn(0.1, 5);
    EXPECT_TRUE(bar->Node().IsActive());
    EXPECT_NEAR(bar->_progressionSlider->Value(), 0.5f, 0.11f);
    EXPECT_EQ(bar->_timeLabel->Lines().Lines().size(), 1u) << bar->_timeLabel->Text();
    View->CloseProgressBar();
    Turn(0.1, 25);
    EXPECT_FALSE(bar->Node().IsActive());
}

}
