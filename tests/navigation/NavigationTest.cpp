#include "navigation/NavigationAgent.h"
#include "navigation/NavigationMesh.h"
#include "physics/PhysicsTest.h"

using namespace Engine;

class NavigationTest : public PhysicsTest {
protected:
    static constexpr double Frame = 1.0 / 50;

    static NavigationMesh& Area(const Vector3& size = {40, 10, 40}) {
        auto& mesh = NewNode("area").Add<NavigationMesh>();
        mesh._size = size;
        return mesh;
    }

    static NavigationAgent& Walker(const Vector3& position) {
        SceneNode& node = NewNode("walker");
        node.Transform().SetPosition(position);
        // The mesh leaves out the agent's own collider, or it would be in its way.
        node.Add<BoxCollider>().SetSize({0.6f, 1.8f, 0.6f});
        return node.Add<NavigationAgent>();
    }

    // Runs frames for this many seconds, and calls the check after each.
    void Pass(double seconds, const std::function<void()>& check = [] {}) {
        for (double time = 0; time < seconds; time += Frame) {
            Turn(Frame);
            check();
        }
    }
};

TEST_F(NavigationTest, AnAgentWalksAroundObstaclesOnTheGround) {
    Ground();
    Block({0, 1, 2}, {1, 2, 12});
    Crate({0, 0.5f, 14}).SetKinematic(true);
    Block({3, 0.5f, 14}, {1, 1, 1}).SetTrigger(true);
    Area();
    NavigationAgent& agent = Walker({-8, 0, 0});
    agent.SetDestination({8, 0, 0});
    NavigationAgent& other = Walker({-8, 0, 14});
    other.SetDestination({8, 0, 14});
    float fastest = 0;
    Pass(10, [&] {
        const Vector3 position = agent.Transform().Position();
        EXPECT_NEAR(position.y, 0, 1e-3f);
        EXPECT_FALSE(std::abs(position.x) < 0.5f && position.z > -4) << "It goes through the wall.";
        EXPECT_NEAR(other.Transform().Position().z, 14, 0.1f) << "Bodies and triggers are not in the way.";
        fastest = std::max(fastest, Length(agent.Velocity()));
    });
    EXPECT_THAT(agent.Transform().Position(), IsNear(Vector3(8, 0, 0), 0.1f));
    EXPECT_THAT(other.Transform().Position(), IsNear(Vector3(8, 0, 14), 0.1f));
    EXPECT_NEAR(fastest, 3.5f, 0.05f);
    EXPECT_THAT(agent.Transform().Forward(), IsNear(Normalized(Vector3(7, 0, 4.5f)), 0.3f));
}

TEST_F(NavigationTest, AgentsFollowSlopesAndStepsButClimbNoWalls) {
    Ground();
    BoxCollider& ramp = Block({0, 0, 0}, {4, 0.2f, 10});
    ramp.Transform().SetEuler({-20, 0, 0});
    Block({10, 0.15f, 0}, {4, 0.3f, 4});
    Block({-10, 0.5f, 0}, {4, 1, 4});
    Area();
    NavigationAgent& climber = Walker({0, 0, -8});
    climber.SetDestination({0, 1.5f, 4});
    NavigationAgent& stepper = Walker({10, 0, -6});
    stepper.SetDestination({10, 0.3f, 0});
    NavigationAgent& other = Walker({-10, 0, -6});
    other.SetDestination({-10, 1, 0});
    Pass(8, [&] {
        const Vector3 position = climber.Transform().Position();
        if (const auto ground = Physics::Raycast({position + Axis::Up * 2.0f, -Axis::Up}, 10,
                {.Accepts = [](Collider& each) { return !each.Get<NavigationAgent>(); }}))
            EXPECT_NEAR(position.y, ground->Point.y, 0.15f);
    });
    EXPECT_GT(climber.Transform().Position().y, 1.3f);
    EXPECT_THAT(stepper.Transform().Position(), IsNear(Vector3(10, 0.3f, 0), 0.1f));
    EXPECT_NEAR(other.Transform().Position().y, 0, 0.01f);
    EXPECT_LT(Distance(other.Transform().Position(), {-10, 0, 0}), 3.2f) << "It comes as near as it can.";
}

TEST_F(NavigationTest, AnAgentStopsContinuesAndForgetsItsPath) {
    Ground();
    Area();
    NavigationAgent& agent = Walker({0, 0, 0});
    EXPECT_FALSE(agent.HasPath());
    agent.SetDestination({15, 0, 0});
    Pass(1);
    agent.SetStopped(true);
    Pass(1);
    const Vector3 stopped = agent.Transform().Position();
    EXPECT_GT(stopped.x, 2);
    EXPECT_TRUE(agent.HasPath());
    Pass(1);
    EXPECT_THAT(agent.Transform().Position(), IsNear(stopped, 1e-3f));
    agent.SetStopped(false);
    Pass(1);
    EXPECT_GT(agent.Transform().Position().x, stopped.x + 2);
    agent.ResetPath();
    EXPECT_FALSE(agent.HasPath());
    Pass(1);
    EXPECT_EQ(agent.Velocity(), Vector3(0));

    // A disabled agent can be put anywhere, and starts from there.
    agent.SetEnabled(false);
    agent.Transform().SetPosition({-5, 3, 5});
    Pass(0.2);
    EXPECT_EQ(agent.Transform().Position(), Vector3(-5, 3, 5));
    agent.SetEnabled(true);
    agent.SetDestination({-5, 0, 0});
    Turn(Frame);
    EXPECT_THAT(agent.Transform().Position(), IsNear(Vector3(-5, 0, 5), 0.1f));
    Pass(4);
    EXPECT_THAT(agent.Transform().Position(), IsNear(Vector3(-5, 0, 0), 0.1f));
}

TEST_F(NavigationTest, AgentsWaitForAMeshAndOutliveIt) {
    Ground();
    NavigationAgent& agent = Walker({0, 0, 0});
    agent.SetDestination({4, 0, 0});
    Pass(0.5);
    EXPECT_EQ(agent.Transform().Position(), Vector3(0));
    NavigationMesh& mesh = Area();
    Pass(0.5);
    EXPECT_GT(agent.Transform().Position().x, 0.3f);

    // After a wall has been added, the path leads around it.
    Block({2, 1, 0}, {0.5f, 2, 6});
    mesh.Build();
    Pass(5, [&] {
        const Vector3 position = agent.Transform().Position();
        EXPECT_FALSE(std::abs(position.x - 2) < 0.25f && std::abs(position.z) < 3);
    });
    EXPECT_THAT(agent.Transform().Position(), IsNear(Vector3(4, 0, 0), 0.1f));
    DestroyNow(mesh.Node());
    agent.SetDestination({0, 0, 0});
    Pass(0.5);
    EXPECT_THAT(agent.Transform().Position(), IsNear(Vector3(4, 0, 0), 0.1f));
    EXPECT_EQ(agent.Velocity(), Vector3(0));
    EXPECT_THAT(Logged(LogLevel::Warning), testing::IsEmpty());
    Area({1, 1, 1}).Transform().SetPosition({0, 50, 0});
    Turn(Frame);
    EXPECT_THAT(Logged(LogLevel::Warning), testing::SizeIs(1)) << "There is no ground up there.";
}

TEST_F(NavigationTest, AgentsWithTheSameDestinationKeepTheirDistance) {
    Ground();
    Area();
    std::vector<NavigationAgent*> crowd;
    for (int i = 0; i < 6; ++i) {
        crowd.push_back(&Walker({-8.0f + 2.0f * static_cast<float>(i), 0, 6}));
        crowd.back()->SetDestination({0, 0, -6});
    }
    Pass(8);
    for (const NavigationAgent* const one : crowd) {
        EXPECT_LT(Distance(one->Transform().Position(), {0, 0, -6}), 3);
        for (const NavigationAgent* const other : crowd) {
            if (one != other)
                EXPECT_GT(Distance(one->Transform().Position(), other->Transform().Position()), 0.6f);
        }
    }
}
