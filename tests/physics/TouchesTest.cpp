#include "physics/PhysicsTest.h"

using namespace Engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Events in their order.
struct Trace {
    std::vector<std::string> Lines;
};

void Note(std::string line) {
    Part<Trace>().Lines.push_back(std::move(line));
}

std::vector<std::string> TakeLines() {
    return std::exchange(Part<Trace>().Lines, {});
}

// Records what its object touches, and may call a function of the test.
class Feeler : public Component {
public:
    std::function<void(Collider&)> _act;

    void OnTriggerEntered(Collider& other) override {
        Note(other.Name() + " came to " + Name());
        if (_act)
            _act(other);
    }

    void OnTriggerLeft(Collider& other) override { Note(other.Name() + " left " + Name()); }

    void OnCollided(Collider& other) override {
        Note(Name() + " hit " + other.Name());
        if (_act)
            _act(other);
    }
};

// Moves to its goal in the next step, as a character does.
class Walker : public Mover {
public:
    std::optional<Vector3> _goal;

    Vector3 VelocityAt(const Vector3&) const override { return Vector3(0); }

protected:
    void OnMotorStep() override {
        if (_goal)
            StepTo(*_goal, Quaternion());
    }
};

}

class TouchesTest : public PhysicsTest {
protected:
    static BoxCollider& Mat(const std::string& name, float x) {
        auto& mat = Block({x, 0, 0}, {2, 2, 2});
        mat.SetTrigger(true);
        mat.Node().SetName(name);
        mat.Node().Add<Feeler>();
        return mat;
    }

    static Walker& Person(float x) {
        SceneNode& node = NewNode("person");
        node.Transform().SetPosition({x, 0, 0});
        node.Add<CapsuleCollider>();
        return node.Add<Walker>();
    }

    void Step(int count = 1) { Turn(PhysicsTest::Step, count); }
};

TEST_F(TouchesTest, TriggersReportCollidersThatEnterAndLeave) {
    Mat("left", 0);
    Mat("right", 4);
    Block({0, 0, 0}, {1, 1, 1});
    auto& person = Person(-5);
    Step();
    EXPECT_THAT(TakeLines(), IsEmpty()) << "A body that stands still raises no events.";
    person._goal = Vector3(0);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("person came to left"));
    Step(5);
    EXPECT_THAT(TakeLines(), IsEmpty());
    person._goal = Vector3(4, 0, 0);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("person left left", "person came to right"));
    auto& ball = Ball({0, 0, 0});
    ball.SetGravity(false);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("ball came to left"));
}

TEST_F(TouchesTest, ADisabledColliderInsideATriggerRaisesNoLeft) {
    Mat("seat", 0);
    Mat("next", 4);
    auto& person = Person(0);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("person came to seat"));
    // Disables the capsule alone, the motor, or the whole object.
    const std::function<void(bool)> switches[] = {
        [&](bool isOn) { person.Get<CapsuleCollider>()->SetEnabled(isOn); },
        [&](bool isOn) { person.SetEnabled(isOn); }, [&](bool isOn) { person.Node().SetActive(isOn); }};
    for (const auto& set : switches) {
        set(false);
        Step(2);
        set(true);
        Step(2);
        EXPECT_THAT(TakeLines(), IsEmpty());
    }
    switches[0](false);
    person.Transform().SetPosition({4, 0, 0});
    Step(2);
    EXPECT_THAT(TakeLines(), IsEmpty());
    switches[0](true);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("person left seat", "person came to next"));
}

TEST_F(TouchesTest, CollisionsAreReportedOnceToBothSides) {
    auto& ground = Ground();
    ground.Node().SetName("ground");
    ground.Node().Add<Feeler>();
    auto& ball = Ball({0, 0.6f, 0});
    // This collider belongs to the same body, but touches nothing.
    auto& horn = ball.Node().AddChild("horn").Add<SphereCollider>();
    horn.SetRadius(0.1f);
    ball.Node().Add<Feeler>();
    horn.Node().Add<Feeler>();
    Step(200);
    EXPECT_THAT(TakeLines(), ElementsAre("ground hit ball", "ball hit ground"));
    Step(200);
    EXPECT_THAT(TakeLines(), IsEmpty()) << "Also asleep they lie together.";
    ball.SetVelocity({0, 3, 0});
    Step(60);
    EXPECT_THAT(TakeLines(), ElementsAre("ground hit ball", "ball hit ground"));
    ball.SetCollides(false);
    Step(10);
    EXPECT_LT(ball.RealPosition().y, 0.45f);
}

TEST_F(TouchesTest, ABulletReportsWhatItHasHitAtAnySpeed) {
    Block({10, 0, 0}, {0.1f, 4, 4}).Node().SetName("wall");
    Person(0).Transform().SetPosition({10, 0, 20});
    auto& crate = Crate({10, 0, 40});
    crate.SetGravity(false);
    // As if it came from a pool, the bullet is disabled after each hit, and shot again.
    auto& bullet = Ball({0, 0, 0}, 0.05f);
    bullet.SetGravity(false);
    bullet.SetDetection(CollisionDetection::Continuous);
    bullet.Node().Add<Feeler>()._act = [&](Collider&) {
        bullet.SetVelocity({0, 0, 0});
        bullet.SetKinematic(true);
        bullet.Get<SphereCollider>()->SetEnabled(false);
    };
    for (const float speed : {20.0f, 47.0f, 93.0f, 400.0f}) {
        for (const auto& [z, name] : {std::pair(0.0f, "wall"), {20.0f, "person"}, {40.0f, "crate"}}) {
            bullet.SetKinematic(false);
            bullet.Transform().SetPosition({0, 0.2f, z});
            bullet.Get<SphereCollider>()->SetEnabled(true);
            bullet.AddForce({speed, 0, 0}, ForceMode::VelocityChange);
            Step(40);
            EXPECT_THAT(TakeLines(), ElementsAre("ball hit " + std::string(name))) << speed;
            crate.Transform().SetPosition({10, 0, 40});
            crate.SetVelocity({0, 0, 0});
            crate.SetAngularVelocity({0, 0, 0});
        }
    }
}

TEST_F(TouchesTest, HandlersMayDestroyAnything) {
    auto& mat = Mat("mat", 0);
    auto& ground = Block({0, -1.5f, 0}, {20, 1, 20});
    ground.Node().Add<Feeler>()._act = [](Collider& other) { DestroyNow(other.Node()); };
    mat.Get<Feeler>()->_act = [&](Collider& other) {
        DestroyNow(other.Node());
        DestroyNow(mat.Node());
    };
    // Other handlers beside them are not notified about destroyed objects.
    mat.Node().Add<Feeler>();
    for (int i = 0; i < 3; ++i)
        Ball({0, 0, static_cast<float>(i) * 0.4f}, 0.1f);
    Step();
    EXPECT_THAT(TakeLines(), ElementsAre("ball came to mat"));
    Step(60);
    EXPECT_THAT(TakeLines(), ElementsAre("block hit ball", "block hit ball"));
    EXPECT_FALSE(FindNode("ball"));
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
}

namespace {

// A person that records all its callbacks in a frame.
class TracedWalker : public Mover {
public:
    Vector3 VelocityAt(const Vector3&) const override { return Vector3(0); }

    void OnPhysicsStep() override { Note(fmt::format("step at {:.1f}", Transform().Position().x)); }

    void OnFrame() override { Note(fmt::format("frame at {:.1f}", Transform().Position().x)); }

protected:
    void OnMotorStep() override {
        Note("motor");
        StepTo(RealPosition() + Vector3(0.2f, 0, 0), Quaternion());
    }
};

}

// One frame with all callbacks of physics.
TEST_F(TouchesTest, AFrameCallsEverythingInTheOrderOfItsPhases) {
    Mat("mat", 2.8f);
    SceneNode& person = NewNode("person");
    person.Transform().SetPosition({0.8f, 0, 0});
    person.Add<CapsuleCollider>();
    person.Add<TracedWalker>();
    auto& ball = Ball({0, 5.54f, 0});
    ball.SetGravity(false);
    ball.Node().Add<Feeler>();
    Block({0, 4.5f, 0}, {1, 1, 1});
    Physics::BodiesWillMove().Subscribe([] { Note("bodies"); });
    Turn(PhysicsTest::Step);
    ball.SetVelocity({0, -2, 0});
    TakeLines();
    Turn(PhysicsTest::Step * 2.5);
    EXPECT_THAT(TakeLines(), ElementsAre("step at 1.0", "motor", "bodies", "step at 1.2", "motor", "bodies",
                                 "person came to mat", "ball hit block", "frame at 1.3"));
}
