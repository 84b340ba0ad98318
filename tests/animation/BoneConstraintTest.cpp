/*
 * Exercises components that change bone rotations: aiming one bone, reaching with two, and
 * swinging a chain on springs. The fixture's nodes form one chain from Figure to Hand, with a
 * separate Target. The constraint tests record a pose with Rotations, set weights and targets, let
 * turns pass and finally set the weight to 0, which must bring the recorded pose back. So a
 * constraint may leave nothing of its own turning in the bones. The spring tests build a plume
 * instead and watch it through many turns.
 */
#include "animation/AimConstraint.h"
#include "animation/Animator.h"
#include "animation/SpringBones.h"
#include "animation/TwoBoneConstraint.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using testing::FloatNear;

// A figure whose arm goes out to +x, bent a little, moved by a clip or by none.
class BoneConstraintTest : public EngineTest {
protected:
    SceneNode& Figure = NewNode("Figure");
    SceneNode& Chest = Figure.AddChild("Chest");
    SceneNode& Arm = Chest.AddChild("Arm");
    SceneNode& Elbow = Arm.AddChild("Elbow");
    SceneNode& Hand = Elbow.AddChild("Hand");
    SceneNode& Target = NewNode("Target");

    BoneConstraintTest() {
        Figure.Transform().SetPosition({3, 0, 5});
        Chest.Transform().SetLocalPosition({0, 1, 0});
        Arm.Transform().SetLocalPosition({0.2f, 0, 0});
        Elbow.Transform().SetLocalPosition({1, 0, 0});
        Elbow.Transform().SetLocalEuler({0, 20, 0});
        Hand.Transform().SetLocalPosition({1, 0, 0});
    }

    void Animate() {
        const auto clip = Make<AnimationClip>();
        // A single key holds a constant pose. Elbow and Hand have no keys, so the clip itself does
        // not put them back once a constraint has turned them.
        clip->Turn("Chest", {{0, FromEuler(0, 10, 0)}});
        clip->Turn("Arm", {{0, FromEuler(0, 0, -30)}});
        const auto controller = Make<AnimatorController>();
        controller->AddLayer("Base").AddState("all").Play(*clip);
        Figure.Add<Animator>().SetController(*controller);
    }

    std::vector<Quaternion> Rotations() const {
        return {Chest.Transform().Rotation(), Arm.Transform().Rotation(), Elbow.Transform().Rotation(),
            Hand.Transform().Rotation()};
    }

    void ExpectRotations(const std::vector<Quaternion>& expected) const {
        const std::vector<Quaternion> rotations = Rotations();
        for (std::size_t i = 0; i < expected.size(); ++i)
            EXPECT_LT(Angle(rotations[i], expected[i]), 0.1f) << i;
    }
};

TEST_F(BoneConstraintTest, ABoneTurnsToItsTargetByItsWeight) {
    // Without an animator nothing else writes the bone anew, so the constraint has to return to
    // the pose by itself; with one, it has to work on what the clip sets.
    for (const bool isAnimated : {false, true}) {
        if (isAnimated)
            Animate();
        Target.Transform().SetPosition({-4, 3, 9});
        Turn(0.1);
        const std::vector<Quaternion> posed = Rotations();
        auto& aim = Figure.Add<AimConstraint>();
        aim.SetBone(&Chest.Transform());
        aim.SetTarget(&Target.Transform());
        const auto away = [&] {
            const Vector3 toTarget = Target.Transform().Position() - Chest.Transform().Position();
            return Angle(FromTo(Chest.Transform().Forward(), toTarget), Quaternion(1, 0, 0, 0));
        };
        aim.SetWeight(0);
        const float whole = away();
        Turn(0.1, 3);
        ExpectRotations(posed);
        // The angle does not depend on how long the constraint has worked.
        aim.SetWeight(0.5f);
        // If each turn went on from the last result, five turns at half weight would leave about
        // 1/32 of the angle instead of one half.
        Turn(0.1, 5);
        EXPECT_THAT(away(), FloatNear(whole / 2, 0.1f));
        aim.SetWeight(1);
        Turn(0.1);
        EXPECT_THAT(away(), FloatNear(0, 0.1f));
        aim.SetOffset({0, 25, 0});
        Turn(0.1);
        EXPECT_THAT(away(), FloatNear(25, 0.1f));
        aim.SetWeight(0);
        Turn(0.1);
        ExpectRotations(posed);
        DestroyNow(aim);
    }
}

TEST_F(BoneConstraintTest, AnArmReachesItsTargetWithItsElbowTowardsTheHint) {
    Animate();
    Turn(0.1);
    const std::vector<Quaternion> posed = Rotations();
    auto& reach = Figure.Add<TwoBoneConstraint>();
    SceneNode& hint = NewNode("Hint");
    // Only the tip is named; the two bones that have to turn for it are its parent Elbow and its
    // grandparent Arm.
    reach.SetTip(&Hand.Transform());
    reach.SetTarget(&Target.Transform());
    reach.SetHint(&hint.Transform());
    reach.SetWeight(0);
    Turn(0.1);
    ExpectRotations(posed);
    reach.SetWeight(1);
    // The target's parent is turned by another constraint, as a weapon's grip is by the other hand.
    SceneNode& head = Chest.AddChild("Head");
    auto& aim = Figure.Add<AimConstraint>();
    aim.SetBone(&head.Transform());
    aim.SetTarget(&hint.Transform());
    Target.SetParent(&head);

    const Vector3 shoulder = Arm.Transform().Position();
    // These lie 0.4 to about 1.43 from the shoulder, within the 2 that the two segments of length
    // 1 can span.
    for (const Vector3& place : {Vector3(0.5f, 0.8f, 0.3f), Vector3(-1, 0.2f, 1), Vector3(0, -1.2f, 0.01f),
             Vector3(1.4f, 0, 0), Vector3(0, 0, -0.4f)}) {
        for (const Vector3& side : {Vector3(0, -3, 0), Vector3(0.3f, 0, -4), Vector3(2, 2, 2)}) {
            hint.Transform().SetPosition(shoulder + side);
            // The first turn lets the head settle on the new hint. Only then is the target placed,
            // in world space, since it hangs on the head and would be carried off by its turning.
            Turn(0.1);
            Target.Transform().SetPlacement(shoulder + place, FromEuler(10, 20, 30));
            const Quaternion held = Target.Transform().Rotation();
            Turn(0.1);
            EXPECT_LT(Distance(Hand.Transform().Position(), shoulder + place), 0.002f);
            EXPECT_LT(Angle(Hand.Transform().Rotation(), held), 0.1f);
            const Vector3 line = Normalized(place);
            // Takes away the part along the line from shoulder to target. What remains tells to
            // which side of that line a vector points, and a dot product above 0.999 lets the
            // elbow be off the hint's side by about 2.6 degrees.
            const auto across = [&](const Vector3& vector) {
                return Normalized(vector - line * Dot(vector, line));
            };
            if (Length(across(side)) > 0)
                EXPECT_GT(Dot(across(Elbow.Transform().Position() - shoulder), across(side)), 0.999f);
        }
    }
    // The hand goes as far as it can towards a target that is out of reach.
    Target.Transform().SetPosition(shoulder + Vector3(0, 5, 0));
    Turn(0.1);
    EXPECT_LT(Distance(Hand.Transform().Position(), shoulder + Vector3(0, 2, 0)), 0.01f);
    aim.SetWeight(0);
    reach.SetWeight(0);
    Turn(0.1);
    ExpectRotations(posed);
}

// A plume of two bones on a head that is moved about, at different frame rates.
TEST_F(BoneConstraintTest, SpringBonesSwingEquallyAtAnyFrameRateAndComeToRest) {
    std::vector<std::vector<Vector3>> ways;
    for (const int rate : {30, 60, 240}) {
        SceneNode& head = NewNode("Head");
        SceneNode& plume = head.AddChild("Plume");
        plume.Transform().SetLocalPosition({0, 0.3f, 0});
        SceneNode& tip = plume.AddChild("Tip");
        tip.Transform().SetLocalPosition({0, 0.3f, 0});
        SceneNode& end = tip.AddChild("End");
        end.Transform().SetLocalPosition({0, 0.3f, 0});
        auto& springs = head.Add<SpringBones>();
        springs.SetRoot(&plume.Transform());
        springs.SetExclusions({nullptr, &end.Transform()});
        // This reference is valid only until the next round adds an element to the outer vector.
        std::vector<Vector3>& way = ways.emplace_back();
        float furthest = 0;
        Turn(1.0 / rate);
        // Six seconds: the head moves 2 units during the first and then stands still, so that the
        // plume can come to rest.
        for (int frame = 0; frame < 6 * rate; ++frame) {
            const float time = static_cast<float>(frame + 1) / static_cast<float>(rate);
            head.Transform().SetPosition({2 * std::min(time, 1.0f), 0, 0});
            Turn(1.0 / rate);
            const Vector3 offset = end.Transform().Position() - head.Transform().Position();
            furthest = std::max(furthest, std::abs(offset.x));
            EXPECT_THAT(
                Distance(end.Transform().Position(), tip.Transform().Position()), FloatNear(0.3f, 0.001f));
            EXPECT_LT(Angle(end.Transform().LocalRotation(), Quaternion(1, 0, 0, 0)), 0.1f);
            // This is the 3rd, 6th or 24th frame, a tenth of a second at each rate, so equal
            // indices in the lists mean equal times.
            if ((frame + 1) % (rate / 10) == 0)
                way.push_back(offset);
        }
        EXPECT_GT(furthest, 0.1f);
        EXPECT_LT(Distance(way.back(), {0, 0.9f, 0}), 0.005f);
    }
    for (std::size_t i = 0; i < ways[0].size(); ++i) {
        EXPECT_LT(Distance(ways[0][i], ways[2][i]), 0.05f) << i;
        EXPECT_LT(Distance(ways[1][i], ways[2][i]), 0.025f) << i;
    }
}

TEST_F(BoneConstraintTest, SpringBonesDoNotSwingAfterATeleportAndSurviveDestroyedBones) {
    SceneNode& plume = Chest.AddChild("Plume");
    plume.Transform().SetLocalPosition({0, 0.3f, 0});
    auto& springs = Figure.Add<SpringBones>();
    springs.SetRoot(&plume.Transform());
    Turn(0.02, 3);
    // A jump of 97 along x within one turn. Taken for movement, it would fling the plume aside.
    Figure.Transform().SetPosition({100, 0, 0});
    Turn(0.02);
    EXPECT_LT(Angle(plume.Transform().Rotation(), Quaternion(1, 0, 0, 0)), 0.1f);

    // Gravity bends the plume permanently. Without springs, it is straight again.
    springs.SetGravity({20, 0, 0});
    Turn(0.02, 300);
    EXPECT_GT(Angle(plume.Transform().Rotation(), Quaternion(1, 0, 0, 0)), 10);
    SceneNode& more = plume.AddChild("More");
    more.Transform().SetLocalPosition({0, 0.2f, 0});
    Turn(0.02, 2);
    DestroyNow(more);
    Turn(0.02, 2);
    springs.SetEnabled(false);
    Turn(0.02);
    EXPECT_LT(Angle(plume.Transform().Rotation(), Quaternion(1, 0, 0, 0)), 0.1f);
    springs.SetEnabled(true);
    // This time the root itself goes while the springs are enabled.
    DestroyNow(plume);
    Turn(0.02, 2);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}
