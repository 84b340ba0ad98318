/*
 * Builds small scenes, runs them for a number of physics steps and compares the bodies with poses
 * and speeds worked out by hand. The expected values fit a step of 0.02 s, balls of radius 0.5 and
 * crates of side 1 unless a size is given. RealPosition is where the simulation has a body, while
 * its transform shows an interpolated place in frames, so for moving bodies it matters which of
 * the two a test reads.
 */
#include "engine/graphics/Primitives.h"
#include "physics/CharacterMotor.h"
#include "physics/HingeJoint.h"
#include "physics/PhysicsTest.h"

using namespace Engine;

class BodiesTest : public PhysicsTest {
protected:
    // Each frame lasts exactly one step, so 50 of them make one second.
    void Steps(int count) { Turn(Step, count); }
};

TEST_F(BodiesTest, BodiesFallAndComeToRest) {
    Ground();
    auto& ball = Ball({0, 5, 0});
    auto& crate = Crate({3, 5, 0});
    auto& floating = Crate({6, 5, 0});
    floating.SetGravity(false);
    // Half a second of free fall is about 1.2 units, so the ball is still in the air and its speed
    // is simply 9.81 times 0.5.
    Steps(25);
    EXPECT_NEAR(ball.Velocity().y, -9.81f * 0.5f, 0.01f);
    Steps(200);
    EXPECT_THAT(ball.Transform().Position(), IsNear(Vector3(0, 0.5f, 0), 0.01f));
    EXPECT_THAT(crate.Transform().Position(), IsNear(Vector3(3, 0.5f, 0), 0.01f));
    EXPECT_EQ(floating.Transform().Position(), Vector3(6, 5, 0));

    // Bodies that have long been asleep notice that the ground is removed.
    Steps(200);
    DestroyNow(FindNode("block").operator*());
    // In 0.2 s a body falls about 0.2 units, from 0.5 to about 0.3. One that is still asleep would
    // stay at 0.5.
    Steps(10);
    EXPECT_LT(ball.Transform().Position().y, 0.4f);
    EXPECT_LT(crate.Transform().Position().y, 0.4f);
}

TEST_F(BodiesTest, ForcesAndDampingChangeTheSpeedAsExpected) {
    auto& body = Ball({0, 0, 0});
    body.SetGravity(false);
    body.SetMass(2);
    // A force of 10 on a mass of 2 for one step gives 10 / 2 * 0.02 = 0.1.
    body.AddForce({10, 0, 0});
    Steps(1);
    EXPECT_THAT(body.Velocity(), IsNear(Vector3(0.1f, 0, 0), 1e-4f));
    Steps(1);
    EXPECT_THAT(body.Velocity(), IsNear(Vector3(0.1f, 0, 0), 1e-4f)) << "A force acts in one step only.";
    // An impulse acts at once, without a step, and is divided by the mass: 0.1 + 10 / 2 = 5.1.
    body.AddForce({10, 0, 0}, ForceMode::Impulse);
    EXPECT_THAT(body.Velocity(), IsNear(Vector3(5.1f, 0, 0), 1e-4f));
    body.SetVelocity({0, 0, 0});
    // A change of velocity ignores the mass: the result is 8, not 4.
    body.AddForce({0, 0, 8}, ForceMode::VelocityChange);
    EXPECT_THAT(body.Velocity(), IsNear(Vector3(0, 0, 8), 1e-4f));

    // Damping is the share of speed that is lost in a second: with 40, a fifth remains after a step, and with
    // more than 50 nothing.
    body.SetDamping(5);
    body.SetAngularDamping(40);
    body.SetAngularVelocity({0, 5, 0});
    Steps(1);
    // A damping of 5 takes 5 * 0.02 = 0.1 of the speed in a step, and 8 * 0.9 = 7.2.
    EXPECT_NEAR(body.Velocity().z, 7.2f, 1e-3f);
    EXPECT_NEAR(body.AngularVelocity().y, 1, 1e-3f);
    body.SetDamping(60);
    Steps(1);
    // 60 * 0.02 is more than the whole speed. The body must stop and not turn back.
    EXPECT_EQ(body.Velocity(), Vector3(0));

    // A solid ball of mass 2 and radius 0.5 has an inertia of 0.2.
    body.SetAngularDamping(0);
    body.SetAngularVelocity({0, 0, 0});
    const Vector3 side = body.WorldCenterOfMass() + Vector3(0.5f, 0, 0);
    body.AddForceAt({0, 0, 1}, side, ForceMode::Impulse);
    // The push along z, 0.5 to the right of the center, gives a turning impulse of -0.5 about y,
    // and -0.5 / 0.2 = -2.5.
    EXPECT_NEAR(body.AngularVelocity().y, -2.5f, 1e-3f);
    // Seen from the side, the ball gives way more easily, as it also turns: 1 / 2 for the mass
    // plus 0.5 * 0.5 / 0.2 for the turning, 1.75 in all.
    EXPECT_NEAR(body.InverseMassAt(side, {0, 0, 1}), 0.5f + 0.25f / 0.2f, 1e-3f);
}

TEST_F(BodiesTest, FrozenAxesAreTheBodysOwn) {
    auto& body = Crate({0, 0, 0});
    body.SetGravity(false);
    body.SetAngularDamping(0);
    // Lying on its side: its own y points along the world's x.
    body.Transform().SetRotation(FromTo(Axis::Up, Axis::Right));
    // Only its own y stays free. That axis lies along the world's x, so of the torque (1, 1, 1)
    // just the x part may have an effect.
    body.SetFrozenRotation({true, false, true});
    body.AddTorque({1, 1, 1}, ForceMode::Impulse);
    Steps(5);
    EXPECT_GT(body.AngularVelocity().x, 1);
    EXPECT_THAT(body.AngularVelocity(), IsNear(Vector3(body.AngularVelocity().x, 0, 0), 1e-3f));
    EXPECT_THAT(body.Transform().Up(), IsNear(Axis::Right, 1e-3f));
    // TurnTo turns it about any axis.
    body.SetAngularVelocity({0, 0, 0});
    body.TurnTo(FromEuler(30, 0, 0));
    Steps(1);
    EXPECT_LT(Angle(body.RealRotation(), FromEuler(30, 0, 0)), 0.1f);
}

TEST_F(BodiesTest, ABodyIsMadeOfTheCollidersBelowUpToTheNextMover) {
    SceneNode& root = NewNode("root");
    auto& body = root.Add<Rigidbody>();
    const auto add = [](SceneNode& node, float x) -> BoxCollider& {
        SceneNode& child = node.AddChild("part");
        child.Transform().SetLocalPosition({x, 0, 0});
        return child.Add<BoxCollider>();
    };
    EXPECT_EQ(body.CenterOfMass(), Vector3(0));
    add(root, 2);
    auto& other = add(root, 4);
    // A trigger does not count towards the center of mass; with this one, the center would be far
    // from 3.
    add(root, 100).SetTrigger(true);
    SceneNode& inner = root.AddChild("inner");
    inner.Add<Rigidbody>();
    auto& foreign = add(inner, 50);
    // The mean of 2 and 4. The box at 50 belongs to the inner body and is left out.
    EXPECT_THAT(body.CenterOfMass(), IsNear(Vector3(3, 0, 0), 1e-4f));
    EXPECT_EQ(other.Owner(), Handle<Mover>(body));
    EXPECT_EQ(foreign.Owner()->Name(), "inner");
    other.SetEnabled(false);
    EXPECT_THAT(body.CenterOfMass(), IsNear(Vector3(2, 0, 0), 1e-4f));
    // A center that is set replaces the one worked out from the colliders.
    body.SetCenterOfMass({0, -1, 0});
    EXPECT_EQ(body.CenterOfMass(), Vector3(0, -1, 0));
    // Without its own body, the inner collider falls to the next one above it.
    DestroyNow(*inner.Get<Rigidbody>());
    EXPECT_EQ(foreign.Owner(), Handle<Mover>(body));
}

TEST_F(BodiesTest, BodiesCanBeAddedAndRemovedWithinAFrame) {
    Ground();
    SceneNode& node = NewNode("thing");
    node.Transform().SetPosition({0, 3, 0});
    node.Add<SphereCollider>();
    Steps(3);
    EXPECT_EQ(node.Transform().Position().y, 3);
    auto& body = node.Add<Rigidbody>();
    body.SetVelocity({1, 0, 0});
    DestroyNow(body);
    // The first body never saw a step. Its speed along x must not pass to this one, which is
    // checked by the x of 0 below.
    auto& second = node.Add<Rigidbody>();
    second.SetVelocity({0, 0, 1});
    Steps(5);
    // Five steps of falling add up to 9.81 * 0.02 * 0.02 * (1 + 2 + 3 + 4 + 5), about 0.06, and
    // along z the body goes 5 * 0.02 = 0.1.
    EXPECT_THAT(second.RealPosition(), IsNear(Vector3(0, 2.94f, 0.1f), 0.01f));
    DestroyNow(second);
    const Vector3 place = node.Transform().Position();
    Steps(5);
    EXPECT_EQ(node.Transform().Position(), place);
}

namespace {

// Records where its object is in each kind of callback.
class Watcher : public Component {
public:
    // Both hold only the latest place, so a test has to read them after each turn.
    Vector3 _inStep;
    Vector3 _inFrame;

    void OnPhysicsStep() override { _inStep = Transform().Position(); }

    void OnFrame() override { _inFrame = Transform().Position(); }
};

}

TEST_F(BodiesTest, StepsSeeTheRealPoseAndFramesAnInterpolatedOne) {
    auto& body = Ball({0, 0, 0});
    body.SetGravity(false);
    body.SetVelocity({10, 0, 0});
    auto& watcher = body.Node().Add<Watcher>();
    auto& rider = body.Node().AddChild("rider").Add<Watcher>();
    rider.Transform().SetLocalPosition({0, 1, 0});
    Turn(Step);
    EXPECT_NEAR(watcher._inFrame.x, 0, 1e-4f) << "One step behind, so that there is always a next pose.";
    for (int frame = 1; frame < 20; ++frame) {
        // Frames shorter than a step: some contain a step and some none, and the shown place must
        // still advance evenly.
        Turn(Step * 0.4);
        // The time in steps since the first frame; the ball covers 0.2 in a step. In frame 3 it is
        // 1.2: the frame shows 0.24, the last step saw 0.2, and the body is really at 0.4. The
        // small addend below keeps rounding errors from losing a whole step.
        const float time = static_cast<float>(frame) * 0.4f;
        EXPECT_NEAR(watcher._inFrame.x, time * 0.2f, 1e-3f) << frame;
        EXPECT_NEAR(rider._inFrame.x, time * 0.2f, 1e-3f) << frame;
        // Each step has seen the pose that the one before it ended with.
        EXPECT_NEAR(watcher._inStep.x, std::floor(time + 1e-3f) * 0.2f, 1e-3f) << frame;
        EXPECT_NEAR(body.RealPosition().x, std::floor(time + 1 + 1e-3f) * 0.2f, 1e-3f) << frame;
    }
}

TEST_F(BodiesTest, MovingTheObjectMovesItsBody) {
    auto& body = Ball({0, 0, 0});
    body.SetGravity(false);
    body.SetVelocity({10, 0, 0});
    // Stops halfway between two steps, where the shown place and the real one differ, so that the
    // move has to replace both.
    Turn(Step * 1.5);
    body.Transform().SetPosition({100, 7, 0});
    EXPECT_EQ(body.Transform().Position(), Vector3(100, 7, 0));
    EXPECT_EQ(body.RealPosition(), Vector3(100, 7, 0));
    Turn(0);
    EXPECT_EQ(body.Transform().Position(), Vector3(100, 7, 0)) << "It shows there at once.";
    Turn(Step);
    // The step takes the body to 100.2, and the frame is still half a step behind: 100.1.
    EXPECT_THAT(body.Transform().Position(), IsNear(Vector3(100.1f, 7, 0), 1e-3f));

    // Moving its parent moves it, too.
    SceneNode& parent = NewNode("parent");
    body.Node().SetParent(&parent);
    parent.Transform().SetPosition({0, 0, 50});
    EXPECT_NEAR(body.RealPosition().z, 50, 1e-3f);
    Turn(Step);
    EXPECT_NEAR(body.Transform().Position().z, 50, 1e-3f);
}

TEST_F(BodiesTest, HoldingOneCoordinateInEachFrameLeavesTheOthersTheirSpeed) {
    auto& held = Ball({0, 0, 0});
    held.SetGravity(false);
    held.SetVelocity({-10, 0, 10});
    for (int frame = 0; frame < 60; ++frame) {
        Turn(1.0 / 60);
        Vector3 position = held.Transform().Position();
        position.x = 0;
        // The whole position is written, but only x differs from what was shown. If z counted as
        // moved too, each write would put the body back to the shown place, which lags behind the
        // real one, and it would not reach 10 in this second.
        held.Transform().SetPosition(position);
    }
    EXPECT_NEAR(held.RealPosition().z, 10, 0.25f);
    EXPECT_NEAR(held.Transform().Position().x, 0, 1e-4f);
}

TEST_F(BodiesTest, KinematicBodiesPushAndAreNotPushed) {
    Ground();
    auto& pusher = Crate({0, 0.5f, 0});
    pusher.SetKinematic(true);
    auto& pushed = Crate({1.05f, 0.5f, 0});
    Steps(5);
    EXPECT_EQ(pusher.Transform().Position(), Vector3(0, 0.5f, 0));
    for (int step = 1; step <= 50; ++step) {
        // 0.04 in each step is a speed of 2, which the body reports below although nobody has set
        // it.
        pusher.MoveTo({static_cast<float>(step) * 0.04f, 0.5f, 0});
        Steps(1);
    }
    EXPECT_THAT(pusher.RealPosition(), IsNear(Vector3(2, 0.5f, 0), 1e-4f));
    // The pusher ends at 2, and half a crate on either side of the contact puts the other at 3.
    EXPECT_THAT(pushed.RealPosition(), IsNear(Vector3(3, 0.5f, 0), 0.1f));
    EXPECT_NEAR(pusher.VelocityAt({0, 0, 0}).x, 2, 1e-3f);

    // A kinematic body moves with its parent, asleep or not.
    auto& carrier = Ball({0, 5, 9});
    carrier.SetGravity(false);
    carrier.SetVelocity({1, 0, 0});
    auto& part = carrier.Node().AddChild("part").Add<Rigidbody>();
    part.SetKinematic(true);
    part.Transform().SetLocalPosition({0, 2, 0});
    // These frames do not line up with the steps, and the part must keep its place in all of them.
    Turn(0.013, 80);
    EXPECT_THAT(part.Transform().LocalPosition(), IsNear(Vector3(0, 2, 0), 1e-4f));
    EXPECT_NEAR(part.RealPosition().x, carrier.RealPosition().x, 1e-3f);
}

TEST_F(BodiesTest, FastBodiesStopAtThinWalls) {
    for (const auto detection : {CollisionDetection::Discrete, CollisionDetection::Continuous}) {
        auto& wall = Block({5, 0, 0}, {0.05f, 4, 4});
        auto& bullet = Ball({0, 0, 0}, 0.1f);
        bullet.SetGravity(false);
        bullet.SetDetection(detection);
        // That is 1.8 in a step: from 3.6 the ball gets to 5.4 and never overlaps the wall at 5,
        // so only the continuous detection can notice it.
        bullet.SetVelocity({90, 0, 0});
        Steps(10);
        EXPECT_EQ(bullet.RealPosition().x < 5, detection == CollisionDetection::Continuous);
        DestroyNow(wall.Node());
        DestroyNow(bullet.Node());
    }
    // A ball that rolls fast over flat ground runs into nothing.
    Ground();
    auto& ball = Ball({-50, 0.5f, 0});
    ball.SetDetection(CollisionDetection::Continuous);
    ball.SetVelocity({40, 0, 0});
    // Rolling without slipping: 80 times the radius of 0.5 is the speed of 40, so friction has
    // nothing to change.
    ball.SetAngularVelocity({0, 0, -80});
    // The limit has to be above 80 or the spin would be cut, as the last check shows. It is not
    // the ball's own setting, so it is lowered again below.
    Physics::SetHighestTurningSpeed(100);
    ball.SetAngularDamping(0);
    Steps(50);
    EXPECT_NEAR(ball.RealPosition().x, -10, 1);
    EXPECT_NEAR(ball.AngularVelocity().z, -80, 4);
    Physics::SetHighestTurningSpeed(20);
    Steps(1);
    EXPECT_LE(Length(ball.AngularVelocity()), 20.01f);
}

TEST_F(BodiesTest, FrictionComesFromTheMaterialAndMayChange) {
    auto& ground = Ground();
    const auto ice = Make<PhysicsMaterial>();
    ice->_friction = 0;
    ground.SetMaterial(ice);
    auto& crate = Crate({0, 0.5f, 0});
    crate.Get<BoxCollider>()->SetMaterial(ice);
    crate.SetVelocity({5, 0, 0});
    Steps(50);
    EXPECT_NEAR(crate.Velocity().x, 5, 0.05f);
    // The material is changed while both colliders use it, and they must follow without being
    // given it again. Friction of 1 then slows the crate by 9.81 in a second, for 0.2 s.
    ice->_friction = 1;
    Steps(10);
    EXPECT_NEAR(crate.Velocity().x, 5 - 9.81f * 0.2f, 0.3f);
}

TEST_F(BodiesTest, AFlatMeshIsAsSmoothAsABox) {
    // A floor of many squares: rolling over their edges, a ball must not hop.
    std::vector<Vector3> corners;
    Mesh::Indices triangles;
    constexpr unsigned Side = 20;
    for (unsigned z = 0; z <= Side; ++z) {
        for (unsigned x = 0; x <= Side; ++x)
            corners.emplace_back(x, 0, z);
    }
    for (unsigned z = 0; z < Side; ++z) {
        for (unsigned x = 0; x < Side; ++x) {
            // The corners lie row by row, 21 to a row. The first square has the corners 0, 1, 21
            // and 22 and gives the triangles 0, 21, 1 and 1, 21, 22, both of which face up.
            const unsigned corner = z * (Side + 1) + x;
            triangles.insert(triangles.end(),
                {corner, corner + Side + 1, corner + 1, corner + 1, corner + Side + 1, corner + Side + 2});
        }
    }
    auto& floor = NewNode("floor").Add<MeshCollider>();
    floor.SetMesh(Make<Mesh>(corners, std::vector<Vector3>(corners.size(), Axis::Up),
        std::vector<Vector2>(corners.size()), triangles));
    auto& crate = Crate({2, 0.25f, 2.3f}, {0.5f, 0.5f, 0.5f});
    auto& ball = Ball({2, 0.25f, 4.3f}, 0.25f);
    Steps(20);
    ball.SetVelocity({6, 0, 3});
    crate.SetVelocity({6, 0, 3});
    for (int step = 0; step < 60; ++step) {
        Steps(1);
        EXPECT_NEAR(ball.RealPosition().y, 0.25f, 0.01f);
        EXPECT_NEAR(crate.RealPosition().y, 0.25f, 0.02f);
    }
    // The ball must really have crossed the edges: one that got stuck would also keep its height.
    EXPECT_GT(ball.RealPosition().x, 6);
}

TEST_F(BodiesTest, AHingeLetsTwoBodiesTurnAboutItsAxisOnly) {
    auto& post = Crate({0, 2, 0}, {0.2f, 4, 0.2f});
    post.SetKinematic(true);
    SceneNode& door = NewNode("door");
    // The door's origin is on the side of the post, and the leaf begins there, so it turns about
    // its edge and not its middle.
    door.Transform().SetPosition({0.1f, 2, 0});
    auto& leaf = door.Add<BoxCollider>();
    leaf.SetSize({1, 2, 0.1f});
    leaf.SetCenter({0.5f, 0, 0});
    auto& hinge = door.Add<HingeJoint>();
    hinge._connectedBody = post;
    hinge._axis = Axis::Up;
    // Nobody has added this body: it came with the hinge.
    auto& body = *door.Get<Rigidbody>();
    Steps(50);
    EXPECT_THAT(door.Transform().Position(), IsNear(Vector3(0.1f, 2, 0), 0.01f)) << "It hangs on its hinge.";
    EXPECT_LT(Angle(door.Transform().Rotation(), Quaternion()), 1);
    // Pushes the free edge, 1 away from the hinge, where the impulse turns the door most.
    body.AddForceAt({0, 0, 2}, {1.1f, 2, 0}, ForceMode::Impulse);
    Steps(20);
    EXPECT_THAT(door.Transform().Position(), IsNear(Vector3(0.1f, 2, 0), 0.02f));
    EXPECT_GT(Angle(door.Transform().Right(), Axis::Right), 30);
    EXPECT_LT(Angle(door.Transform().Up(), Axis::Up), 1);
    DestroyNow(hinge);
    Steps(30);
    EXPECT_LT(door.Transform().Position().y, 1.5f);
}

TEST_F(BodiesTest, ABallOnAHingeCarriesABodyThatIsHeldUpright) {
    // A car body that turns only about its own y axis and is kept upright, and the ball that carries it.
    Ground();
    SceneNode& car = NewNode("car");
    car.Transform().SetPosition({0, 0.5f, 0});
    auto& shell = car.Add<BoxCollider>();
    shell.SetSize({1.6f, 0.6f, 3});
    // The shell begins at a height of 0.8 and the ball reaches up to 1. They overlap, and the
    // joined bodies must not push each other apart.
    shell.SetCenter({0, 0.6f, 0});
    SceneNode& wheel = car.AddChild("ball");
    wheel.Add<SphereCollider>();
    auto& body = car.Add<Rigidbody>();
    body.SetFrozenRotation({true, false, true});
    body.SetAngularDamping(40);
    auto& ball = wheel.Add<Rigidbody>();
    ball.SetAngularDamping(2);
    for (Rigidbody* each : {&body, &ball})
        each->SetDetection(CollisionDetection::Continuous);
    auto& hinge = wheel.Add<HingeJoint>();
    hinge._connectedBody = body;

    float speed = 0;
    for (int step = 0; step < 250; ++step) {
        // Brings the ball 4 percent closer to a speed of 20 in the direction the car faces, so
        // that turning the car also steers it.
        ball.SetVelocity(Lerp(ball.Velocity(), body.RealRotation() * Vector3(0, 0, 20), 0.04f));
        if (step >= 150)
            body.AddTorque({0, 60, 0});
        // The goal keeps the car's heading and only brings its up axis back to the world's. Each
        // step goes 12 percent of the way.
        body.TurnTo(Slerp(body.RealRotation(),
            FromTo(body.RealRotation() * Axis::Up, Axis::Up) * body.RealRotation(), 0.12f));
        Steps(1);
        EXPECT_NEAR(ball.RealPosition().y, 0.5f, 0.02f) << step;
        EXPECT_THAT(body.RealPosition(), IsNear(ball.RealPosition(), 0.05f)) << step;
        // The last step before the steering begins: up to here the car must have gone straight.
        if (step == 149) {
            speed = ball.Velocity().z;
            EXPECT_NEAR(body.RealPosition().x, 0, 0.01f);
        }
    }
    EXPECT_GT(speed, 10);
    EXPECT_GT(body.RealPosition().x, 3) << "It has steered to the right.";
    // Without its bodies, the car stays where it is.
    DestroyNow(hinge);
    DestroyNow(ball);
    DestroyNow(body);
    const Vector3 place = car.Transform().Position();
    Steps(5);
    EXPECT_EQ(car.Transform().Position(), place);
}

TEST_F(BodiesTest, ABodyBesideACharacterMotorOnlyMovesWhileTheMotorIsOff) {
    SceneNode& person = NewNode("person");
    auto& body = person.Add<Rigidbody>();
    auto& motor = person.Add<CharacterMotor>();
    auto& capsule = person.Require<CapsuleCollider>();
    // The motor owns the capsule although the body was added first.
    EXPECT_EQ(capsule.Owner(), Handle<Mover>(motor));
    motor.SetVelocity({1, 0, 0});
    Steps(50);
    EXPECT_THAT(person.Transform().Position(), IsNear(Vector3(1, 0, 0), 0.05f)) << "The body does not fall.";

    body.SetGravity(false);
    motor.SetEnabled(false);
    EXPECT_EQ(capsule.Owner(), Handle<Mover>(body));
    const Vector3 place = person.Transform().Position();
    Steps(10);
    // The body must not have gathered any speed while the motor was on, or it would drift now.
    EXPECT_EQ(person.Transform().Position(), place);
    body.SetGravity(true);
    Steps(10);
    EXPECT_LT(person.Transform().Position().y, -0.1f);
    motor.SetEnabled(true);
    EXPECT_EQ(capsule.Owner(), Handle<Mover>(motor));
}
