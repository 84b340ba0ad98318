#include "player/character/CharacterController.h"

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/BoxCollider.h"
#include "player/cameras/CameraService.h"
#include "player/character/PlayerMotor.h"
#include "player/movement/DefaultHorizontalMovement.h"
#include "player/movement/DefaultVerticalMovement.h"
#include "support/EngineTest.h"
#include "ui/input/InputManager.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::MovementController::DataProviders;
using Character::CharacterController;
using Utils::ServiceLocator;

namespace {

constexpr float Speed = 10;
constexpr float SwimmingSpeed = 3;
constexpr double Step = 0.02;

void BuildWalking(DefaultHorizontalMovementData&) {}

void BuildJumping(DefaultVerticalMovementData&) {}

void BuildSwimming(DefaultHorizontalMovementData& data) {
    data.DefaultSurfaceSpeed = SwimmingSpeed;
}

void BuildMovements(MovementDataMap& map) {
    map._defaultMovementData = {AssetOf(BuildWalking), AssetOf(BuildJumping)};
    map._movementDataOverridesBySurfaceType.Add(
        SurfaceType::Water, {AssetOf(BuildSwimming), AssetOf(BuildJumping)});
}

// An avatar that the player steers with keys.
class CharacterControllerTest : public EngineTest {
protected:
    CharacterControllerTest() {
        ServiceLocator::Add(Make<InputSystem::InputManager>(NewNode("Input").Add<UiInputModule>()));
        ServiceLocator::Add(Make<CameraSystem::CameraService>());
        View.SetTag("MainCamera");
        View.Add<Camera>();
    }

    CharacterController& AddAvatar(const Vector3& position) {
        SceneNode& node = NewNode("Avatar");
        node.SetActive(false);
        node.Transform().SetPosition(position);
        auto& capsule = node.Add<CapsuleCollider>();
        capsule.SetRadius(0.4f);
        capsule.SetHeight(1.8f);
        capsule.SetCenter({0, 0.9f, 0});
        auto& controller = node.Add<CharacterController>();
        controller.Motor = node.Add<Character::PlayerMotor>();
        controller._groundProbe = node.Add<GroundProbe>();
        controller._movementDataMap = AssetOf(BuildMovements);
        controller.OnSurfaceChanged().Subscribe([this](SurfaceType surface) { Surfaces.push_back(surface); });
        node.SetActive(true);
        return controller;
    }

    // The middle of the upper side is at this place.
    static BoxCollider& Ground(const Vector3& top, const Vector3& size, const Vector3& euler = Vector3(0)) {
        SceneNode& node = NewNode("Ground");
        const Quaternion rotation = FromEuler(euler);
        node.Transform().SetPlacement(top - rotation * Vector3(0, size.y / 2, 0), rotation);
        auto& box = node.Add<BoxCollider>();
        box.SetSize(size);
        return box;
    }

    static void Press(std::string_view key, float value = 1) {
        Part<Input>().Write("<Keyboard>/" + std::string(key), value);
    }

    static void Release(std::string_view key) { Press(key, 0); }

    void Steps(int count) { Turn(Step, count); }

    SceneNode& View = NewNode("Camera");
    std::vector<SurfaceType> Surfaces;
};

TEST_F(CharacterControllerTest, RunsRelativeToTheCameraAtTheSameSpeedInAllDirections) {
    Ground({0, 0, 0}, {500, 1, 500});
    const CharacterController& avatar = AddAvatar({0, 0, 0});

    struct Case {
        std::vector<std::string> Keys;
        Vector3 CameraEuler;
        Vector3 Way;
    };

    const float half = std::sqrt(0.5f);
    for (const Case& each : {Case{{"w"}, {20, 0, 0}, {0, 0, 1}}, Case{{"w"}, {20, 90, 0}, {1, 0, 0}},
             Case{{"upArrow", "d"}, {0, 0, 0}, {half, 0, half}},
             Case{{"s", "a"}, {0, 0, 0}, {-half, 0, -half}},
             // Straight down.
             Case{{"w"}, {90, 0, 0}, {0, 0, 1}}}) {
        SCOPED_TRACE(each.Keys[0] + std::to_string(each.CameraEuler.y));
        View.Transform().SetEuler(each.CameraEuler);
        for (const std::string& key : each.Keys)
            Press(key);
        Steps(100);
        EXPECT_LT(Distance(avatar.Motor->Velocity(), each.Way * Speed), 0.01f);
        EXPECT_LT(Distance(avatar.Transform().Forward(), each.Way), 0.01f);
        for (const std::string& key : each.Keys)
            Release(key);
    }
    Steps(100);
    EXPECT_LT(Length(avatar.Motor->Velocity()), 1e-4f);
}

TEST_F(CharacterControllerTest, AGroundProbeThatWorksInEachFrameMissesNoChange) {
    Ground({0, 0, 0}, {500, 1, 500});
    SceneNode& node = NewNode("Feet");
    auto& probe = node.Add<GroundProbe>();
    probe._probeFrequency = 60;
    Turn(1 / 60.0, 5);
    for (int i = 0; i < 100; ++i) {
        const bool isUp = i % 2 == 0;
        node.Transform().SetPosition({0, isUp ? 1 : 0, 0});
        Turn(1 / 60.0);
        ASSERT_EQ(probe.GroundingInfo().IsGrounded, !isUp) << i;
    }
}

TEST_F(CharacterControllerTest, MovesEvenlyInEachFrameAndStaysUprightWhileTurning) {
    Ground({0, 0, 0}, {500, 1, 500});
    const CharacterController& avatar = AddAvatar({0, 0, 0});
    for (const double frame : {1 / 30.0, 1 / 60.0, 1 / 144.0}) {
        Press("w");
        Turn(frame, static_cast<int>(1.5 / frame));
        for (int i = 0; i < 60; ++i) {
            const Vector3 last = avatar.Transform().Position();
            Turn(frame);
            const Vector3 way = avatar.Transform().Position() - last;
            EXPECT_LT(Distance(way, {0, 0, Speed * frame}), 1e-4f) << frame;
        }
        Release("w");
        Press("s");
        for (int i = 0; i < 60; ++i) {
            Turn(frame);
            ASSERT_GT(avatar.Transform().Up().y, 0.9999f);
        }
        Release("s");
        Press("w");
        Turn(frame, 60);
        Release("w");
    }
}

TEST_F(CharacterControllerTest, RunsUpStairsDownARampAndIntoAWallWithoutTrembling) {
    Ground({0, 0, 0}, {500, 1, 500});
    constexpr int Stairs = 6;
    constexpr float Rise = 0.2f;
    for (int i = 1; i <= Stairs; ++i)
        Ground({0, Rise * i, 20 + 0.4f * i}, {4, Rise * i, 0.4f});
    Ground({0, Rise * Stairs, 25}, {4, Rise * Stairs, 4.8f});
    const float slope = 15;
    const float length = Rise * Stairs / std::sin(slope * DegreesToRadians);
    const float run = length * std::cos(slope * DegreesToRadians);
    Ground({0, Rise * Stairs / 2, 27.4f + run / 2}, {4, 0.5f, length}, {slope, 0, 0});
    Ground({0, 3, 45}, {20, 3, 1});
    for (const double frame : {1 / 30.0, 1 / 60.0}) {
        const CharacterController& avatar = AddAvatar({0.1f, 0, 10});
        Press("w");
        Turn(frame, static_cast<int>(0.5 / frame));
        Vector3 last = avatar.Transform().Position();
        float highest = 0;
        while (last.z < 42) {
            Turn(frame);
            const Vector3 place = avatar.Transform().Position();
            // It never stumbles, sinks back on the stairs or hops on the ramp.
            EXPECT_NEAR((place.z - last.z) / frame, Speed, 0.4f) << place.z;
            if (place.z < 27)
                EXPECT_GT(place.y - last.y, -1e-3f) << place.z;
            else if (place.z > 28 && place.z < 32)
                EXPECT_LT(place.y - last.y, 0) << place.z;
            last = place;
            highest = std::max(highest, place.y);
        }
        EXPECT_NEAR(highest, Rise * Stairs, 0.01f);
        Turn(frame, 60);
        const Vector3 place = avatar.Transform().Position();
        EXPECT_LT(Distance(place, {0.1f, 0, 44.1f}), 0.01f);
        for (int i = 0; i < 60; ++i) {
            Turn(frame);
            ASSERT_LT(Distance(avatar.Transform().Position(), place), 1e-4f);
        }
        Release("w");
        Destroy(avatar.Node());
        Turn(frame);
    }
}

TEST_F(CharacterControllerTest, JumpsEquallyHighAtAnyFrameRate) {
    Ground({0, 0, 0}, {500, 1, 500});
    const CharacterController& avatar = AddAvatar({0, 0, 0});
    std::vector<float> heights;
    for (const double frame : {1 / 30.0, 1 / 60.0, 1 / 144.0}) {
        Turn(frame, 60);
        Press("space");
        float highest = 0;
        for (double time = 0; time < 1.5; time += frame) {
            Turn(frame);
            Release("space");
            highest = std::max(highest, avatar.Motor->RealPosition().y);
        }
        EXPECT_EQ(avatar.Motor->RealPosition().y, 0);
        heights.push_back(highest);
    }
    EXPECT_NEAR(heights[0], 1.7f, 0.1f);
    EXPECT_NEAR(heights[1], heights[0], 0.03f);
    EXPECT_NEAR(heights[2], heights[0], 0.03f);
}

TEST_F(CharacterControllerTest, JumpsForAWhileAfterItHasWalkedOffALedge) {
    Ground({0, 0, 0}, {10, 1, 10});
    for (const auto& [delay, isJump] : {std::pair(5, true), std::pair(15, false)}) {
        SCOPED_TRACE(delay);
        const CharacterController& avatar = AddAvatar({0, 0, 0});
        Steps(10);
        Press("w");
        while (avatar.Motor->Ground().FoundAnyGround)
            Turn(Step);
        Steps(delay);
        Press("space");
        Turn(Step);
        Release("space");
        Turn(Step);
        EXPECT_EQ(avatar.Motor->Velocity().y > 0, isJump);
        Release("w");
        Destroy(avatar.Node());
        Turn(Step);
    }
}

TEST_F(CharacterControllerTest, JumpsOffASlopeThatItSlidesDown) {
    Ground({0, 0, 0}, {50, 1, 200}, {65, 0, 0});
    const CharacterController& avatar = AddAvatar({0, 1, 0});
    Steps(30);
    ASSERT_TRUE(avatar.Motor->Ground().FoundAnyGround);
    ASSERT_FALSE(avatar.Motor->Ground().IsStable);
    const Vector3 sliding = avatar.Motor->Velocity();
    Press("space");
    Steps(2);
    const Vector3 jumping = avatar.Motor->Velocity();
    EXPECT_GT(jumping.y, 0);
    EXPECT_GT(jumping.z, sliding.z + 3);
}

TEST_F(CharacterControllerTest, TheSurfaceDeterminesTheMovement) {
    Ground({0, 0, 0}, {20, 1, 20});
    Ground({0, 0, 30}, {20, 1, 40}).Node().SetTag(GroundingInfo::WATER_TAG);
    Ground({0, 0, 60}, {20, 1, 20});
    const CharacterController& avatar = AddAvatar({0, 0, 0});
    const auto first = avatar.VerticalMovement();
    Turn(Step);
    EXPECT_THAT(Surfaces, testing::ElementsAre(SurfaceType::Default));
    EXPECT_NE(avatar.VerticalMovement(), first);
    Press("w");
    while (avatar.Motor->RealPosition().z < 15)
        Turn(Step);
    Steps(50);
    EXPECT_NEAR(avatar.Motor->Velocity().z, SwimmingSpeed, 0.01f);
    EXPECT_EQ(avatar.GroundingInfo(), GroundingInfo(true, SurfaceType::Water));
    while (avatar.Motor->RealPosition().z < 55)
        Turn(Step);
    EXPECT_NEAR(avatar.Motor->Velocity().z, Speed, 0.01f);
    using enum SurfaceType;
    EXPECT_THAT(Surfaces, testing::ElementsAre(Default, Water, Default));
}

TEST_F(CharacterControllerTest, TicksFifteenTimesASecond) {
    CharacterController& avatar = AddAvatar({0, 0, 0});
    std::vector<int> sequences;
    avatar.MovementStep().Subscribe([&](std::uint8_t sequence) { sequences.push_back(sequence); });
    Steps(100);
    EXPECT_NEAR(static_cast<int>(sequences.size()), 33, 1);
    EXPECT_TRUE(std::ranges::is_sorted(sequences));
    EXPECT_NEAR(sequences.back(), 30, 1);
}

TEST_F(CharacterControllerTest, TicksWhereTheAvatarIsAtThatTime) {
    Ground({0, 0, 0}, {500, 1, 500});
    CharacterController& avatar = AddAvatar({0, 0, 0});
    Press("w");
    Steps(100);
    double time = 0;
    float place = 0;
    avatar.MovementStep().Subscribe([&](std::uint8_t) {
        const double way =
            avatar.Transform().Position().z - std::exchange(place, avatar.Transform().Position().z);
        const double seconds = Clock::RealTime() - std::exchange(time, Clock::RealTime());
        if (seconds < 1)
            EXPECT_NEAR(way / seconds, Speed, 0.1);
    });
    Turn(1 / 60.0, 100);
    EXPECT_GT(place, 10);
}

TEST_F(CharacterControllerTest, CanBeTurnedBlockedAndMadeToIgnoreColliders) {
    Ground({0, 0, 0}, {500, 1, 500});
    auto& wall = Ground({0, 3, 5}, {10, 3, 1});
    CharacterController& avatar = AddAvatar({0, 0, 0});
    Press("w");
    Steps(60);
    EXPECT_NEAR(avatar.Motor->RealPosition().z, 4.1f, 0.01f);
    avatar.IgnoredColliders.emplace_back(wall);
    Steps(60);
    EXPECT_GT(avatar.Motor->RealPosition().z, 10);

    avatar.BlockPlayerInputs();
    Steps(60);
    EXPECT_LT(Length(avatar.Motor->Velocity()), 0.01f);
    avatar.SetCharacterRotation({5, 3, 0}, false);
    EXPECT_LT(Distance(avatar.Transform().Forward(), Axis::Right), 1e-4f);
    avatar.AllowPlayerInputs();
    Steps(60);
    EXPECT_NEAR(avatar.Motor->Velocity().z, Speed, 0.01f);
}

}
