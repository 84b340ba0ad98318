#include "engine/scene/Scene.h"
#include "things/modes/AnimatorModeController.h"
#include "things/modes/EntityModeOccupantBinding.h"
#include "things/modes/ParticleSystemMaxModeController.h"
#include "things/ThingsTest.h"
#include "world/entities/components/ModeComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Behaviours;

namespace {

class ModesTest : public WorldTest {
protected:
    // Registers the object as the entity "thing".
    void Register() { Await(EntityBehaviour::CreateOn(EntityId("thing"), Thing)); }

    void SetMode(int mode) {
        Entities->Dispatcher().Dispatch(Make<Messages::ModeMessage>(EntityId("thing"), mode));
        Turn(0, 2);
    }

    SceneNode& Thing = NewNode("Thing");
};

}

TEST_F(ModesTest, AnAnimatorHasTheModeFromTheStart) {
    const auto controller = Make<AnimatorController>();
    controller->AddInt("Mode", 7);
    auto& animator = Thing.Add<Animator>();
    animator.SetController(*controller);
    auto& mode = Thing.Add<AnimatorModeController>();
    mode._animator = animator;
    mode._animatorStateParameter = Animator::Hash("Mode");
    Register();
    EXPECT_EQ(animator.GetInt(Animator::Hash("Mode")), 0);
    SetMode(2);
    EXPECT_EQ(animator.GetInt(Animator::Hash("Mode")), 2);
}

TEST_F(ModesTest, TheModeLimitsTheNumberOfParticles) {
    auto& fire = Thing.Add<ParticleSystem>();
    fire._settings.PlaysByItself = false;
    fire._settings.StartLifetime = 100;
    auto& mode = Thing.Add<ParticleSystemMaxModeController>();
    mode._particleSystem = fire;
    mode._maxState = 10;
    Register();
    fire.Emit(8);
    EXPECT_EQ(fire.ParticleCount(), 0) << "mode 0 allows no particles";
    SetMode(10);
    fire.Emit(8);
    EXPECT_EQ(fire.ParticleCount(), 8);
    SetMode(3);
    EXPECT_EQ(fire.ParticleCount(), 3);
    fire.Emit(8);
    EXPECT_EQ(fire.ParticleCount(), 3);
}

using LampTest = ThingsTest;

TEST_F(LampTest, AThingChangesItsModeWhenItIsTakenUpOrPutDown) {
    LogIn();
    SceneNode& lamp = NewNode("Lamp");
    auto& binding = lamp.Add<EntityModeOccupantBinding>();
    binding._modeWhenAttached = 3;
    binding._modeWhenDetached = -1;
    const auto mode = Make<Components::ModeComponent>();
    Await(EntityBehaviour::CreateOn(EntityId("lamp"), lamp, {mode, Make<Components::OccupantComponent>()}));
    const auto put = [&](std::optional<EntityId> vessel) {
        Entities->Dispatcher().Dispatch(Make<Messages::OccupyMessage>(EntityId("lamp"), std::move(vessel)));
        Turn();
        Settle();
        return mode->Mode();
    };
    EXPECT_EQ(put(EntityId("hand")), 3);
    EXPECT_EQ(put({}), 3) << "a negative mode is not requested";
    binding._modeWhenDetached = 1;
    EXPECT_EQ(put(EntityId("hand")), 3);
    EXPECT_EQ(put({}), 1);
}
