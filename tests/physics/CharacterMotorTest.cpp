/*
 * Drives a CharacterMotor through small scenes and checks where it ends up, how evenly it moves
 * and what it reports about the ground. Walker is the controller: the motor calls it during a
 * step, and it answers with a velocity made from _way and the ground report. The tests build the
 * scene, add a walker, let it settle for some steps, set _way and then advance the time. They read
 * the place from the motor, since the transform may show an interpolated one.
 */
#include "physics/CharacterMotor.h"
#include "PhysicsTest.h"

namespace Engine {
namespace {

constexpr float Speed = 5;

// The simplest controller: it walks on the ground, and falls.
class Walker final : public Component, public IMotorController {
public:
    Handle<CharacterMotor> _motor;
    // The wished velocity in world space. Its length is the speed on stable ground, and it has no
    // effect in the air.
    Vector3 _way{0};
    // Grows with each callback and is not cleared, so a test can check both the order and that no
    // more calls came.
    std::vector<std::string> _calls;

    Vector3 Place() const { return _motor->RealPosition(); }

    void OnCreated() override {
        // The motor has to be on the node already, which is why AddWalker adds it before the
        // walker.
        _motor = Get<CharacterMotor>();
        _motor->SetController(Handle<IMotorController>(this));
    }

    void BeforeCharacterUpdate(float) override { _calls.emplace_back("before"); }

    void PostGroundingUpdate(float) override { _calls.emplace_back("ground"); }

    void UpdateRotation(Quaternion&, float) override { _calls.emplace_back("rotation"); }

    void UpdateVelocity(Vector3& velocity, float seconds) override {
        _calls.emplace_back("velocity");
        const GroundReport& ground = _motor->Ground();
        // On stable ground the old velocity is replaced, and the full speed is kept along the
        // slope instead of its horizontal part. Elsewhere, also on ground that is too steep, the
        // old velocity stays and gains 30 units per second downwards in a second, or 0.6 in one
        // step.
        velocity = ground.IsStable ? _motor->AlongSurface(_way, ground.Normal) * Length(_way)
                                   : velocity + Vector3(0, -30 * seconds, 0);
    }

    void AfterCharacterUpdate(float) override { _calls.emplace_back("after"); }
};

class CharacterMotorTest : public PhysicsTest {
protected:
    static Walker& AddWalker(const Vector3& position) {
        SceneNode& node = NewNode("Walker");
        node.Transform().SetPosition(position);
        auto& capsule = node.Add<CapsuleCollider>();
        capsule.SetRadius(0.4f);
        capsule.SetHeight(1.8f);
        // Half the height as the centre puts the lowest point of the capsule at the origin of the
        // node. The y of a place is therefore the height of the feet.
        capsule.SetCenter({0, 0.9f, 0});
        node.Add<CharacterMotor>();
        return node.Add<Walker>();
    }

    // A slab whose upper side goes through this point. With a positive angle, it leads down towards +z.
    static void Slope(const Vector3& middle, float length, float degrees) {
        const Quaternion rotation = FromEuler(degrees, 0, 0);
        // The slab is 1 thick, so its middle is moved half a unit against its own up axis. Moving
        // it straight down would put the upper side off the given point as soon as the slab is
        // tilted.
        Block(middle - rotation * Vector3(0, 0.5f, 0), {6, 1, length}).Transform().SetRotation(rotation);
    }

    void Steps(int count) { Turn(Step, count); }

    // Runs for a second, and expects that the walker does not move.
    void ExpectStillness(const Walker& walker) {
        // The place is compared with the one at the start and not with the previous step, so a
        // slow drift adds up and is noticed too.
        const Vector3 place = walker.Place();
        for (int i = 0; i < 50; ++i) {
            Turn(Step);
            ASSERT_THAT(walker.Place(), IsNear(place, 1e-4f));
        }
    }
};

TEST_F(CharacterMotorTest, FallsToTheGroundAndStandsStill) {
    Ground();
    const Walker& walker = AddWalker({1, 2, 3});
    // Falling 2 units at 30 units per second squared takes about 0.37 seconds, so the rest of this
    // second is spent on the ground.
    Steps(50);
    EXPECT_THAT(walker.Place(), IsNear(Vector3(1, 0, 3), 1e-4f));
    EXPECT_TRUE(walker._motor->Ground().IsStable);
    ExpectStillness(walker);
}

TEST_F(CharacterMotorTest, CallsItsControllerInOrder) {
    Ground();
    Walker& walker = AddWalker({0, 0, 0});
    Turn();
    Turn(Step);
    // Both turns together may run a single physics step, since the list must hold each callback
    // exactly once.
    EXPECT_THAT(walker._calls, testing::ElementsAre("before", "ground", "rotation", "velocity", "after"));
    walker._motor->SetEnabled(false);
    Turn(Step);
    EXPECT_EQ(walker._calls.size(), 5);
}

TEST_F(CharacterMotorTest, WalksAtAnEvenPaceAndWithoutJoltsUpAndDownStairs) {
    Ground();
    constexpr int Stairs = 8;
    constexpr float Rise = 0.2f;
    constexpr float Run = 0.35f;
    for (int i = 0; i < Stairs; ++i) {
        const float height = Rise * static_cast<float>(i + 1);
        // The blocks share a centre and become higher and shorter, so they form stairs on both
        // sides. The first is 0.2 high and 5.6 long, the last 1.6 high and 0.7 long.
        Block({0, height / 2, 10}, {4, height, Run * static_cast<float>(2 * (Stairs - i))});
    }
    Walker& walker = AddWalker({0, 0, 5});
    Steps(10);
    walker._way = {0, 0, Speed};
    Vector3 last = walker.Place();
    float highest = 0;
    float lastClimb = 0;
    // At 0.1 a step the walker gets from z = 5 to 15, which takes it over the top and past the
    // last stair at 12.8.
    for (int i = 0; i < 100; ++i) {
        Turn(Step);
        const Vector3 place = walker.Place();
        EXPECT_NEAR(place.z - last.z, Speed * Step, 1e-3f);
        // There is a stair in every third or fourth step.
        const float climb = place.y - last.y;
        // Compares the climb with that of the step before. Jumping up a whole stair at once would
        // change it by about 0.2, so the rise has to be spread over several steps.
        EXPECT_NEAR(climb, lastClimb, 0.055f) << place.z;
        lastClimb = climb;
        highest = std::max(highest, place.y);
        last = place;
    }
    EXPECT_NEAR(highest, Rise * Stairs, 0.01f);
    EXPECT_NEAR(last.y, 0, 0.01f);
}

TEST_F(CharacterMotorTest, ClimbsStairsAlongAFloorThatBeginsHalfWayUp) {
    Ground();
    constexpr int Stairs = 14;
    constexpr float Rise = 0.225f;
    for (int i = 0; i < Stairs; ++i) {
        const float height = Rise * static_cast<float>(i + 1);
        Block({0, height / 2, 10 + 0.35f * static_cast<float>(i)}, {4, height, 0.35f});
    }
    // Together with the next block this makes a wall at x = 2, with a seam at height 2.6. The seam
    // lies between the stairs at 2.475 and 2.7, and the capsule at x = 1.6 just touches the wall.
    Block({2.5f, 1.3f, 12}, {1, 2.6f, 10});
    Block({2.5f, 4, 12}, {1, 2.8f, 10});
    for (const float aside : {0.0f, 0.3f, 1.5f}) {
        Walker& walker = AddWalker({1.6f, 0, 8});
        Steps(10);
        // A larger sideways part presses the walker harder against the wall and its seam while it
        // climbs.
        walker._way = {aside, 0, 4};
        Steps(85);
        // The two highest stairs are at 2.925 and 3.15, so a height above 3 means that the last
        // one was reached.
        EXPECT_GT(walker.Place().y, 3) << aside;
        // The next walker takes the same way, and this one would stand in it.
        walker.Node().SetActive(false);
    }
}

TEST_F(CharacterMotorTest, SlidesAlongWallsAndRestsInCorners) {
    Ground();
    Block({0, 1, 3}, {20, 2, 1});
    // A corner of less than a right angle.
    Block({5, 1, 0}, {1, 2, 20}).Transform().SetEuler({0, 20, 0});
    Walker& walker = AddWalker({0, 0, 0});
    walker._way = {3, 0, 4};
    Steps(30);
    const Vector3 along = walker.Place();
    // The near face of the wall is at 2.5, and the radius of 0.4 keeps the centre at 2.1.
    EXPECT_NEAR(along.z, 2.1f, 1e-3f);
    Turn(Step);
    // The part of the velocity that points into the wall is lost, and the part along it stays
    // whole: 3 * 0.02 = 0.06 a step.
    EXPECT_THAT(walker.Place() - along, IsNear(Vector3(3 * Step, 0, 0), 1e-4f));
    Steps(150);
    ExpectStillness(walker);
    // The place alone could look still while the motor kept a velocity into the corner, so that
    // has to vanish as well.
    EXPECT_LT(Length(walker._motor->Velocity()), 1e-3f);
}

TEST_F(CharacterMotorTest, StandsOnSlopesUpToAnAngleAndSlidesOffSteeperOnes) {
    for (const auto& [degrees, isStable] :
        {std::pair(30.0f, true), std::pair(49.0f, true), std::pair(51.0f, false), std::pair(70.0f, false)}) {
        SCOPED_TRACE(degrees);
        // The angle also serves as the offset along x. Even the slopes of 49 and 51 degrees are
        // then 20 apart, and they are only 6 wide.
        Slope({degrees * 10, 0, 0}, 60, degrees);
        const Walker& walker = AddWalker({degrees * 10, 1, 0});
        Steps(50);
        EXPECT_EQ(walker._motor->Ground().IsStable, isStable);
        if (isStable) {
            ExpectStillness(walker);
        } else {
            const float height = walker.Place().y;
            Steps(50);
            EXPECT_LT(walker.Place().y, height - 1);
        }
    }
}

TEST_F(CharacterMotorTest, KeepsTheGroundAndItsPaceOverRamps) {
    Ground();
    const float length = 8;
    const float rise = length * std::sin(25 * DegreesToRadians);
    const float run = length * std::cos(25 * DegreesToRadians);
    // The ramp up starts at z = 5, and a negative angle makes it rise towards +z. The flat part
    // covers the next 4 units, and the ramp down begins where that ends, at 9 + run.
    Slope({0, rise / 2, 5 + run / 2}, length, -25);
    Slope({0, rise, 7 + run}, 4, 0);
    Slope({0, rise / 2, 9 + run * 1.5f}, length, 25);
    Walker& walker = AddWalker({0, 0, 0});
    Steps(10);
    walker._way = {0, 0, 8};
    Vector3 last = walker.Place();
    float highest = 0;
    // The way over the ramps is 5 + 8 + 4 + 8 = 25 long. With 0.16 a step the walker covers about
    // 27 and ends on the ground behind them.
    for (int i = 0; i < 170; ++i) {
        Turn(Step);
        ASSERT_TRUE(walker._motor->Ground().IsStable) << last.z;
        // The distance includes the height, so this is the pace along the surface. The tolerance
        // leaves room for the steps over the edges.
        EXPECT_NEAR(Distance(walker.Place(), last) / Step, 8, 1.5f) << last.z;
        last = walker.Place();
        highest = std::max(highest, last.y);
    }
    EXPECT_NEAR(highest, rise, 0.01f);
    // Taking z from the result itself leaves x and y to be checked: it has to be back at height 0
    // and not have drifted aside.
    EXPECT_THAT(last, IsNear(Vector3(0, 0, last.z), 1e-3f));
}

TEST_F(CharacterMotorTest, TooHighStepsAndTooSteepSlopesStopItLikeWalls) {
    Ground();
    Block({0, 0.25f, 3}, {4, 0.5f, 1});
    Slope({10, 0, 3}, 8, -60);
    for (const float x : {0.0f, 10.0f}) {
        Walker& walker = AddWalker({x, 0, 0});
        walker._way = {0, 0, Speed};
        // Without an obstacle this would be 8 units. The face of the step at 2.5 stops the centre
        // at about 2.1, within the limits below.
        Steps(80);
        EXPECT_GT(walker.Place().z, 1.9f);
        EXPECT_LT(walker.Place().z, 3);
        EXPECT_NEAR(walker.Place().y, 0, 0.01f);
        ExpectStillness(walker);
    }
}

TEST_F(CharacterMotorTest, WalksEvenlyOverTheSeamsOfMeshesAndBoxes) {
    constexpr int Count = 30;
    std::vector<Vector3> positions;
    Mesh::Indices indices;
    for (unsigned z = 0; z <= Count; ++z) {
        for (unsigned x = 0; x <= Count; ++x) {
            positions.emplace_back(static_cast<float>(x) - 10, 0, z);
            // The last row and column of points close the squares before them but begin none of
            // their own.
            if (x == Count || z == Count)
                continue;
            const unsigned corner = z * (Count + 1) + x;
            // Two triangles that face up, in a grid with 31 points to a row. For x = 2 and z = 1
            // the corner is 33, and the triangles are 33, 64, 65 and 33, 65, 34.
            for (const unsigned offset : {0, Count + 1, Count + 2, 0, Count + 2, 1})
                indices.push_back(corner + offset);
        }
    }
    NewNode("Mesh").Add<MeshCollider>().SetMesh(
        Make<Mesh>(positions, std::vector<Vector3>(), std::vector<Vector2>(), indices));
    // The boxes continue the mesh from z = 30 to 50 with their tops at height 0, so the walker
    // also crosses from one kind of collider to the other.
    for (int i = 0; i < 10; ++i)
        Block({0, -0.5f, 31 + i * 2}, {20, 1, 2});
    Walker& walker = AddWalker({0.3f, 0, 1});
    Steps(5);
    // The sideways part lets it cross the seams at an angle, also those that run along z and the
    // diagonals.
    walker._way = {0.5f, 0, Speed};
    Vector3 last = walker.Place();
    for (int i = 0; i < 400; ++i) {
        Turn(Step);
        ASSERT_THAT(walker.Place() - last, IsNear(walker._way * static_cast<float>(Step), 2e-5f)) << last.z;
        last = walker.Place();
    }
}

TEST_F(CharacterMotorTest, PushesBodiesAsFarAsTheyAreLightEnough) {
    Ground();
    const Rigidbody& ball = Ball({0, 0.3f, 2}, 0.3f);
    Rigidbody& crate = Crate({5, 0.5f, 2});
    crate.SetMass(20);
    Rigidbody& block = Crate({10, 0.5f, 2});
    block.SetMass(5000);
    std::vector<Walker*> walkers;
    // emplace_back returns the new element, so the way is set on the walker that was just added.
    for (const float x : {0.0f, 5.0f, 10.0f})
        walkers.emplace_back(&AddWalker({x, 0, 0}))->_way = {0, 0, 3};
    Steps(100);
    EXPECT_GT(ball.RealPosition().z, 5);
    EXPECT_NEAR(walkers[0]->_motor->Velocity().z, 3, 0.2f);
    // Behind the crate it goes on at an even pace.
    for (int i = 0; i < 20; ++i) {
        const float last = walkers[1]->Place().z;
        Turn(Step);
        // Pushing the crate costs a little of the wished speed of 3, but it must not make the
        // walker stutter.
        EXPECT_NEAR((walkers[1]->Place().z - last) / Step, 2.85f, 0.2f);
    }
    EXPECT_NEAR(block.RealPosition().z, 2, 0.01f);
    ExpectStillness(*walkers[2]);
}

TEST_F(CharacterMotorTest, IsPushedByMovingWallsAndRidesOnALift) {
    auto& lift = Block({0, -0.5f, 0}, {4, 1, 4});
    auto& wall = Block({-3, 1, 0}, {1, 2, 5});
    const Walker& walker = AddWalker({0, 0, 0});
    Steps(10);
    for (int i = 0; i <= 100; ++i) {
        const float way = static_cast<float>(i) * 0.02f;
        lift.Transform().SetPosition({0, way - 0.5f, 0});
        // The wall comes to rest with its face at -0.5, just short of the capsule at -0.4, so x
        // has to stay 0 while the lift rises by 2.
        wall.Transform().SetPosition({way - 3, 1, 0});
        Turn(Step);
    }
    EXPECT_THAT(walker.Place(), IsNear(Vector3(0, 2, 0), 0.01f));
    for (int i = 0; i <= 100; ++i) {
        wall.Transform().SetPosition({static_cast<float>(i) * 0.02f - 2, 3, 0});
        Turn(Step);
    }
    // Now the wall stands at the height of the raised lift. Its face ends at 0.5, and the radius
    // adds 0.4.
    EXPECT_THAT(walker.Place(), IsNear(Vector3(0.9f, 2, 0), 0.01f));
}

TEST_F(CharacterMotorTest, StaysInPlaceBetweenAlmostParallelWallsThatAreTooClose) {
    Ground();
    // The inner faces are 0.7 apart, less than the capsule's width of 0.8, so there is no place
    // free of both. The tiny turns make the walls almost but not exactly parallel, and solving for
    // both must not throw the walker far away.
    for (const float side : {-1.0f, 1.0f})
        Block({side * 0.85f, 1, 0}, {1, 2, 4}).Transform().SetRotation(FromEuler(0, side * 0.01f, 0));
    const Walker& walker = AddWalker({0, 0, 0});
    Steps(50);
    EXPECT_LT(Length(walker.Place()), 1);
}

TEST_F(CharacterMotorTest, IsNotPushedThroughAWallAndCanLeave) {
    Ground();
    Block({1, 1, 0}, {0.1f, 2, 12});
    auto& car = Block({-3, 1, 0}, {2, 2, 4});
    Walker& walker = AddWalker({0.4f, 0, 0});
    Steps(10);
    // A fast car whose position comes once a frame, right up to the wall.
    for (const float place : {-1.9f, -1.0f, -0.1f}) {
        car.Transform().SetPosition({place, 1, 0});
        Steps(2);
    }
    EXPECT_LT(walker.Place().x, 1);
    walker._way = {0, 0, Speed};
    Steps(40);
    // The car reaches to z = 2, so beyond 2.4 the whole capsule is past it.
    EXPECT_GT(walker.Place().z, 2.4f);
    EXPECT_LT(walker.Place().x, 1);

    // The wall is far from the player, but the car comes almost up to it at once.
    Block({1.6f, 1, 30}, {0.1f, 2, 12});
    auto& bus = Block({-9, 1, 30}, {6, 4, 4});
    const Walker& other = AddWalker({0, 0, 30});
    Steps(10);
    // The bus moves 7.4 at once and then covers the whole capsule, with its face at 1.4 and the
    // wall at 1.55.
    bus.Transform().SetPosition({-1.6f, 1, 30});
    Steps(2);
    EXPECT_LT(other.Place().x, 1.6f);
}

TEST_F(CharacterMotorTest, CanBePutSomewhereAtOnceEvenIfItIsDisabled) {
    Ground();
    Walker& walker = AddWalker({0, 0, 0});
    Transform& transform = walker.Transform();
    walker._way = {0, 0, Speed};
    Steps(10);
    // Between two steps, its interpolated place is shown. Turning it there must not move it.
    Turn(Step / 2);
    const Vector3 place = walker.Place();
    // Writing the rotation touches the transform while it shows a place between two steps. The
    // motor must take over the turn without taking that place for a new position.
    transform.SetRotation(FromEuler(0, 90, 0));
    EXPECT_THAT(walker.Place(), IsNear(place, 1e-5f));
    EXPECT_THAT(walker._motor->Forward(), IsNear(Axis::Right, 1e-5f));

    walker._motor->SetEnabled(false);
    Steps(5);
    transform.SetPosition({30, 0, 0});
    Turn(Step / 4);
    EXPECT_THAT(transform.Position(), IsNear(Vector3(30, 0, 0), 1e-5f));
    walker._motor->SetEnabled(true);
    Steps(50);
    // _way is still set, so after being enabled the walker goes on from the new place: 50 steps of
    // 0.1 along z.
    EXPECT_THAT(walker.Place(), IsNear(Vector3(30, 0, Speed * 50 * Step), 0.01f));
}

}
}
