#include "avatar/view/PlayerRigging.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;
using Quenlow::Zimbary::Gameplay::Player::PlayerRigging;
using testing::ElementsAre;

class PlayerRiggingTest : public EngineTest {
protected:
    PlayerRiggingTest() {
        SceneNode& root = NewNode("Rig");
        root.SetActive(false);
        Rigging = root.Add<PlayerRigging>();
        for (Handle<AimConstraint>* const constraint :
            {&Rigging->_headAimConstraint, &Rigging->_chestAimConstraint, &Rigging->_rightShoulderConstraint,
                &Rigging->_rightArmConstraint, &Rigging->_right2HConstraint})
            *constraint = root.AddChild("Aim").Add<AimConstraint>();
        Rigging->_left2HConstraint = root.AddChild("Reach").Add<TwoBoneConstraint>();
        Rigging->_left2HConstraint->SetTarget(root.AddChild("Target").Transform());
        Rigging->_left2HConstraint->SetHint(root.AddChild("Hint").Transform());
        Rigging->_shooterTarget = root.AddChild("Aimed at");
        Rigging->_animationCurve = Curve::Linear(0, 0, 1, 1);
        root.SetActive(true);
    }

    // Head, chest, shoulder, arm, then both hands.
    std::vector<float> Weights() const {
        return {Rigging->_headAimConstraint->Weight(), Rigging->_chestAimConstraint->Weight(),
            Rigging->_rightShoulderConstraint->Weight(), Rigging->_rightArmConstraint->Weight(),
            Rigging->_right2HConstraint->Weight(), Rigging->_left2HConstraint->Weight()};
    }

    Handle<PlayerRigging> Rigging;
    const Ref<WeaponItem> Weapon = Make<WeaponItem>();
};

TEST_F(PlayerRiggingTest, OneHandIsRaisedAtOnce) {
    EXPECT_THAT(Weights(), ElementsAre(0, 0, 0, 0, 0, 0));
    Rigging->StartShooterMode(*Weapon, 1);
    EXPECT_THAT(Weights(), ElementsAre(1, 1, 1, 1, 0, 0));
    Rigging->LeaveShooterMode();
    EXPECT_THAT(Weights(), ElementsAre(0, 0, 0, 0, 0, 0));
    EXPECT_FALSE(Rigging->ShooterTarget()->IsActiveSelf());
}

TEST_F(PlayerRiggingTest, BothHandsAreRaisedGraduallyAndLoweredAtOnce) {
    Weapon->IsTwoHanded = true;
    Weapon->LeftHandTargetPosition = {1, 2, 3};
    Rigging->StartShooterMode(*Weapon, 1);
    EXPECT_TRUE(Rigging->ShooterTarget()->IsActiveSelf());
    EXPECT_EQ(Rigging->_left2HConstraint->Target()->LocalPosition(), Vector3(1, 2, 3));
    Turn(0.25, 2);
    EXPECT_THAT(Weights(), ElementsAre(0.5f, 0.5f, 0, 0, 0.5f, 0.5f));
    Rigging->LeaveShooterMode();
    Turn(0.25, 5);
    EXPECT_THAT(Weights(), ElementsAre(0, 0, 0, 0, 0, 0));

    Rigging->StartShooterMode(*Weapon, 1);
    Turn(0.3, 5);
    EXPECT_THAT(Weights(), ElementsAre(1, 1, 0, 0, 1, 1));
    Rigging->LeaveShooterMode();
    Rigging->StartShooterMode(*Weapon, 0);
    EXPECT_THAT(Weights(), ElementsAre(1, 1, 0, 0, 1, 1));
}
