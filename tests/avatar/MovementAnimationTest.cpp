#include "avatar/animation/MovementAnimationModule.h"
#include "avatar/animation/PlayerAnimationEventDispatcher.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::Gameplay::Animation;
using testing::ElementsAre;

namespace {

class Walker final : public Component, public IVelocityProvider, public IGroundingInfoProvider {
public:
    Vector3 Speed{0};
    Quenlow::Zimbary::GroundingInfo Ground;

    Vector3 Velocity() const override { return Speed; }

    Quenlow::Zimbary::GroundingInfo GroundingInfo() const override { return Ground; }
};

Ref<AnimatorController> MakeController() {
    auto controller = Make<AnimatorController>();
    for (const char* name : {"speed", "horizontalSpeed", "verticalSpeed", "SurfaceType"})
        controller->AddFloat(name);
    controller->AddBool("onGround");
    controller->AddBool("Dead");
    controller->AddLayer("Base").AddState("Idle");
    return controller;
}

}

class MovementAnimationTest : public EngineTest {
protected:
    MovementAnimationTest()
        : Figure(NewNode("Figure").Add<Animator>())
        , Legs(NewNode("Legs").Add<Walker>())
        , Module(NewNode("Module").Add<MovementAnimationModule>()) {
        Figure.SetController(*MakeController());
        Module._defaultVelocityProvider = Legs.Node();
        Module._defaultGroundingInfoProvider = Legs.Node();
        Module.State().Bind(Figure);
    }

    float ValueOf(std::string_view name) const { return Figure.GetFloat(Animator::Hash(name)); }

    std::vector<float> Speeds() const {
        return {ValueOf("speed"), ValueOf("horizontalSpeed"), ValueOf("verticalSpeed")};
    }

    void Move(const Vector3& velocity) {
        Legs.Speed = velocity;
        Turn();
    }

    Animator& Figure;
    Walker& Legs;
    MovementAnimationModule& Module;
};

TEST_F(MovementAnimationTest, AnimatorsGetTheAvatarsSpeedAndGround) {
    Move({3, 0, 4});
    EXPECT_THAT(Speeds(), ElementsAre(0, 0, 0)) << "nobody is to be looked at yet";
    Module.UseDefaultProviders();
    Move({3, 0, 4});
    EXPECT_THAT(Speeds(), ElementsAre(5, 5, 0));
    Move({3, -2, 4});
    EXPECT_THAT(Speeds(), ElementsAre(std::sqrt(29.0f), 15, -2));

    EXPECT_FALSE(Figure.GetBool(Animator::Hash("onGround")));
    Legs.Ground = {true, SurfaceType::Water};
    Turn();
    EXPECT_TRUE(Figure.GetBool(Animator::Hash("onGround")));
    EXPECT_EQ(ValueOf("SurfaceType"), 1);

    Module.State().Unbind(Figure);
    Move({0, 0, 0});
    EXPECT_EQ(ValueOf("speed"), std::sqrt(29.0f));
}

TEST_F(MovementAnimationTest, SmallChangesAreNotPassedOnButStandingStillIs) {
    Module.UseDefaultProviders();
    Move({0, 0, 1});
    Move({0, 0, 1.005f});
    EXPECT_EQ(ValueOf("speed"), 1);
    Move({0, 0, 0.015f});
    EXPECT_EQ(ValueOf("speed"), 0.015f);
    Move({0, 0, 0.008f});
    EXPECT_THAT(Speeds(), ElementsAre(0, 0, 0));

    // The parameters of a figure at rest may be set by others.
    Figure.SetFloat(Animator::Hash("horizontalSpeed"), 6);
    Move({0, 0, 0});
    Move({0, 0, 0.01f});
    EXPECT_EQ(ValueOf("horizontalSpeed"), 6);
}

TEST_F(MovementAnimationTest, ClipEventsReportStepsJumpsAndLandings) {
    using Gameplay::Avatar::AvatarSFX::PlayerAnimationEventDispatcher;
    auto& dispatcher = Figure.Node().Add<PlayerAnimationEventDispatcher>();
    std::string events;
    dispatcher.OnStep().Subscribe([&] { events += "s"; });
    dispatcher.OnJump().Subscribe([&] { events += "j"; });
    dispatcher.OnFallingImpact().Subscribe([&] { events += "f"; });
    for (const char* event :
        {"TriggerStep", "OnLeftStep", "TriggerJump", "OnRightStep", "TriggerFallImpact", "TriggerNothing"})
        Figure.Node().SendMessage(event, "");
    EXPECT_EQ(events, "ssjsf");
}
