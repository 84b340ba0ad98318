#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "physics/CharacterMotor.h"
#include "physics/MeshCollider.h"
#include "physics/Rigidbody.h"
#include "physics/SphereCollider.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

constexpr float Speed = 5;

// Walks and falls in the plainest way.
class Walker final : public Component, public IMotorController {
public:
    Handle<CharacterMotor> _motor;
    Vector3 _way{0};
    float _jump = 0;
    std::vector<std::string> _calls;

    void OnCreated() override {
        _motor = Get<CharacterMotor>();
        _motor->SetController(Handle<IMotorController>(this));
    }

    void BeforeCharacterUpdate(float) override { _calls.emplace_back("before"); }

    void PostGroundingUpdate(float) override { _calls.emplace_back("ground"); }

    void UpdateRotation(Quaternion&, float) override { _calls.emplace_back("rotation"); }

    void UpdateVelocity(Vector3& velocity, float seconds) override {
        _calls.emplace_back("velocity");
        const GroundReport& ground = _motor->Ground();
        if (ground.IsStable)
            velocity = _motor->AlongSurface(_way, ground.Normal) * Length(_way);
        else
            velocity += Vector3(0, -30 * seconds, 0);
        if (_jump > 0) {
            _motor->SkipGroundSnapping();
            velocity.y = std::exchange(_jump, 0);
        }
    }

    void AfterCharacterUpdate(float) override { _calls.emplace_back("after"); }
};

class CharacterMotorTest : public EngineTest {
protected:
    Walker& AddWalker(const Vector3& position) {
        SceneNode& node = NewNode("Walker");
        node.Transform().SetPosition(position);
        auto& capsule = node.Add<CapsuleCollider>();
        capsule.SetRadius(0.4f);
        capsule.SetHeight(1.8f);
        capsule.SetCenter({0, 0.9f, 0});
        node.Add<CharacterMotor>();
        return node.Add<Walker>();
    }

    SceneNode& AddBox(const Vector3& center, const Vector3& size, const Vector3& euler = Vector3(0)) {
        SceneNode& node = NewNode("Box");
        node.Transform().SetPlacement(center, FromEuler(euler));
        node.Add<BoxCollider>().SetSize(size);
        return node;
    }

    // The top is at height 0.
    void AddFloor() { AddBox({0, -0.5f, 0}, {200, 1, 200}); }

    void Step(int count = 1) { Turn(Clock::StepLength(), count); }
};

void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance) {
    EXPECT_LT(Distance(actual, expected), tolerance)
        << "(" << actual.x << ", " << actual.y << ", " << actual.z << ") is not (" << expected.x << ", "
        << expected.y << ", " << expected.z << ")";
}

TEST_F(CharacterMotorTest, FallsToTheGroundAndStandsStill) {
    AddFloor();
    Walker& walker = AddWalker({1, 2, 3});
    Step(50);
    const Vector3 place = walker._motor->RealPosition();
    ExpectNear(place, {1, 0, 3}, 0.01f);
    EXPECT_TRUE(walker._motor->Ground().IsStable);
    for (int i = 0; i < 200; ++i) {
        Step();
        ASSERT_EQ(walker._motor->RealPosition(), place);
    }
    walker._calls.clear();
    Step();
    EXPECT_THAT(walker._calls, testing::ElementsAre("before", "ground", "rotation", "velocity", "after"));
}

TEST_F(CharacterMotorTest, WalksAtAnEvenPaceUpAndDownStairs) {
    AddFloor();
    constexpr int Steps = 8;
    constexpr float Rise = 0.2f;
    constexpr float Run = 0.35f;
    for (int i = 0; i < Steps; ++i) {
        const float height = Rise * static_cast<float>(i + 1);
        const float depth = Run * static_cast<float>(2 * (Steps - i));
        AddBox({0, height / 2, 10}, {4, height, depth});
    }
    Walker& walker = AddWalker({0, 0, 5});
    Step(10);
    walker._way = {0, 0, Speed};
    Vector3 last = walker._motor->RealPosition();
    float highest = 0;
    float steepest = 0;
    for (int i = 0; i < 100; ++i) {
        Step();
        const Vector3 place = walker._motor->RealPosition();
        EXPECT_NEAR(place.z - last.z, Speed * Clock::StepLength(), 1e-3f);
        steepest = std::max(steepest, std::abs(place.y - last.y));
        highest = std::max(highest, place.y);
        last = place;
    }
    EXPECT_NEAR(highest, Rise * Steps, 0.01f);
    EXPECT_NEAR(last.y, 0, 0.01f);
    EXPECT_LT(steepest, 0.15f);
}


TEST_F(CharacterMotorTest, SlidesAlongWallsAndRestsInCornersWithoutTrembling) {
    AddFloor();
    AddBox({0, 1, 3}, {20, 2, 1});
    // A corner of less than a right angle.
    AddBox({5, 1, 0}, {1, 2, 20}, {0, 20, 0});
    Walker& walker = AddWalker({0, 0, 0});
    walker._way = {3, 0, 4};
    Step(30);
    const Vector3 along = walker._motor->RealPosition();
    Step();
    ExpectNear(walker._motor->RealPosition() - along, {3 * Clock::StepLength(), 0, 0}, 1e-4f);
    EXPECT_NEAR(along.z, 2.1f, 1e-3f);
    Step(150);
    const Vector3 corner = walker._motor->RealPosition();
    for (int i = 0; i < 100; ++i) {
        Step();
        ASSERT_LT(Distance(walker._motor->RealPosition(), corner), 1e-4f);
        ASSERT_LT(Length(walker._motor->Velocity()), 1e-3f);
    }
}

TEST_F(CharacterMotorTest, StandsOnSlopesUpToAnAngleAndSlidesOffSteeperOnes) {
    struct Case {
        float Degrees;
        bool IsStable;
    };

    for (const Case& slope : {Case{30, true}, Case{49, true}, Case{51, false}, Case{70, false}}) {
        SCOPED_TRACE(slope.Degrees);
        const float x = slope.Degrees * 10;
        AddBox({x, 0, 0}, {6, 1, 40}, {slope.Degrees, 0, 0});
        Walker& walker = AddWalker({x, 1.5f, 0});
        Step(60);
        EXPECT_EQ(walker._motor->Ground().IsStable, slope.IsStable);
        const Vector3 place = walker._motor->RealPosition();
        Step(50);
        if (slope.IsStable)
            EXPECT_EQ(walker._motor->RealPosition(), place);
        else
            EXPECT_LT(walker._motor->RealPosition().y, place.y - 1);
        Destroy(walker.Node());
    }
}

TEST_F(CharacterMotorTest, KeepsTheGroundOverRampsAndItsPaceOnThem) {
    AddFloor();
    // Up 25 degrees, along, and down again.
    const float length = 8;
    const float rise = length * std::sin(25 * DegreesToRadians);
    const float run = length * std::cos(25 * DegreesToRadians);
    const auto top = [](const Vector3& point, float degrees) {
        return point - FromEuler(degrees, 0, 0) * Vector3(0, 0.5f, 0);
    };
    AddBox(top({0, rise / 2, 5 + run / 2}, -25), {4, 1, length}, {-25, 0, 0});
    AddBox({0, rise - 0.5f, 5 + run + 2}, {4, 1, 4});
    AddBox(top({0, rise / 2, 5 + run + 4 + run / 2}, 25), {4, 1, length}, {25, 0, 0});
    Walker& walker = AddWalker({0, 0, 0});
    Step(10);
    walker._way = {0, 0, 8};
    Vector3 last = walker._motor->RealPosition();
    float highest = 0;
    for (int i = 0; i < 170; ++i) {
        Step();
        const Vector3 place = walker._motor->RealPosition();
        ASSERT_TRUE(walker._motor->Ground().IsStable) << place.z;
        const float pace = Distance(place, last) / Clock::StepLength();
        EXPECT_GT(pace, 7) << place.z;
        EXPECT_LT(pace, 9.5f) << place.z;
        highest = std::max(highest, place.y);
        last = place;
    }
    EXPECT_NEAR(highest, rise, 0.01f);
    EXPECT_NEAR(last.y, 0, 1e-3f);
}

TEST_F(CharacterMotorTest, WhatIsTooHighOrTooSteepStopsItLikeAWall) {
    AddFloor();
    AddBox({0, 0.25f, 3}, {4, 0.5f, 1});
    AddBox({10, 0, 5}, {4, 4, 4}, {-60, 0, 0});
    for (const float x : {0.0f, 10.0f}) {
        Walker& walker = AddWalker({x, 0, 0});
        walker._way = {0, 0, Speed};
        Step(80);
        const Vector3 place = walker._motor->RealPosition();
        EXPECT_LT(place.z, 3);
        EXPECT_NEAR(place.y, 0, 0.01f);
        for (int i = 0; i < 50; ++i) {
            Step();
            ASSERT_LT(Distance(walker._motor->RealPosition(), place), 1e-4f);
        }
    }
}

TEST_F(CharacterMotorTest, WalksEvenlyOverTheSeamsOfMeshesAndBoxes) {
    std::vector<Vector3> positions;
    Mesh::Indices indices;
    constexpr int Count = 30;
    for (int z = 0; z <= Count; ++z) {
        for (int x = 0; x <= Count; ++x)
            positions.emplace_back(x - Count / 2, 0, z);
    }
    for (unsigned z = 0; z < Count; ++z) {
        for (unsigned x = 0; x < Count; ++x) {
            const unsigned corner = z * (Count + 1) + x;
            for (const unsigned offset : {0, Count + 1, Count + 2, 0, Count + 2, 1})
                indices.push_back(corner + offset);
        }
    }
    const auto mesh = Make<Mesh>(positions, std::vector<Vector3>(), std::vector<Vector2>(), indices);
    NewNode("Mesh").Add<MeshCollider>().SetMesh(mesh);
    for (int i = 0; i < 10; ++i)
        AddBox({0, -0.5f, 31 + i * 2}, {10, 1, 2});
    Walker& walker = AddWalker({0.3f, 0, 1});
    Step(5);
    walker._way = {0.5f, 0, Speed};
    Vector3 last = walker._motor->RealPosition();
    for (int i = 0; i < 400; ++i) {
        Step();
        const Vector3 place = walker._motor->RealPosition();
        ExpectNear(place - last, walker._way * Clock::StepLength(), 2e-5f);
        last = place;
    }
}

TEST_F(CharacterMotorTest, PushesBodiesAndIsPushedByWhatMovesIntoIt) {
    AddFloor();
    SceneNode& ball = NewNode("Ball");
    ball.Transform().SetPosition({0, 0.3f, 2});
    ball.Add<SphereCollider>().SetRadius(0.3f);
    ball.Add<Rigidbody>().SetMass(2);
    SceneNode& crate = AddBox({5, 0.5f, 2}, {1, 1, 1});
    crate.Add<Rigidbody>().SetMass(20);
    SceneNode& block = AddBox({10, 0.5f, 2}, {1, 1, 1});
    block.Add<Rigidbody>().SetMass(5000);
    std::vector<Walker*> walkers;
    for (const float x : {0.0f, 5.0f, 10.0f})
        walkers.push_back(&AddWalker({x, 0, 0}));
    for (Walker* walker : walkers)
        walker->_way = {0, 0, 3};
    Step(100);
    EXPECT_GT(ball.Transform().Position().z, 5);
    // Behind the crate it goes on at an even pace.
    const CharacterMotor& pusher = *walkers[1]->_motor;
    float last = pusher.RealPosition().z;
    for (int i = 0; i < 20; ++i) {
        Step();
        const float z = pusher.RealPosition().z;
        EXPECT_NEAR((z - last) / Clock::StepLength(), 2.84f, 0.05f);
        last = z;
    }
    EXPECT_NEAR(block.Transform().Position().z, 2, 0.01f);
    EXPECT_NEAR(walkers[2]->_motor->RealPosition().z, 1.1f, 0.01f);

    // A wall that closes in.
    Walker& pushed = AddWalker({-10, 0, 0});
    SceneNode& wall = AddBox({-12, 1, 0}, {1, 2, 5});
    for (int i = 0; i < 100; ++i) {
        wall.Transform().SetPosition({-12 + i * 0.03f, 1, 0});
        Step();
    }
    ExpectNear(pushed._motor->RealPosition(), {-12 + 99 * 0.03f + 0.9f, 0, 0}, 0.01f);
}

}
}
