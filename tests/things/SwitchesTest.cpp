#include "physics/BoxCollider.h"
#include "session/features/ModeFeature.h"
#include "things/switches/CommandBasedToggle.h"
#include "things/switches/EntityModeCycle.h"
#include "things/switches/InteractionToggle.h"
#include "things/ThingsTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Clickable::EntityModeCycle;
using Quenlow::Zimbary::InteractionReceiver;
using WorldInteractions::CommandBasedToggle;
using WorldInteractions::InteractionToggle;

namespace {

// A lamp whose state is the last one triggered.
void BuildLampController(AnimatorController& controller) {
    AnimatorLayer& layer = controller.AddLayer("Whole");
    AnimatorState& fresh = layer.AddState("Fresh");
    AnimatorState& on = layer.AddState("On");
    AnimatorState& off = layer.AddState("Off");
    controller.AddTrigger("On");
    controller.AddTrigger("Off");
    fresh.To(on).If("On");
    fresh.To(off).If("Off");
    on.To(off).If("Off");
    off.To(on).If("On");
}

void BuildBang(QLCore::AudioSystem::EventData::SimpleAudioEventData& bang) {
    bang.Clip = GameAudio::MakeClip("bang");
}

class SwitchesTest : public ThingsTest {
protected:
    static InteractionReceiver& AddLamp(const std::string& id) {
        SceneNode& node = AddThing(id);
        auto& lamp = node.Add<InteractionReceiver>();
        lamp._animator = node.Add<Animator>();
        lamp._animator->SetController(AssetOf(BuildLampController));
        lamp._animation.Set(0, "Off");
        lamp._animation.Set(1, "On");
        lamp._audioData = Ref(&AssetOf(BuildBang));
        node.SetActive(true);
        return lamp;
    }

    static std::string_view StateOf(const InteractionReceiver& lamp) {
        return lamp._animator->CurrentState()->Name;
    }
};

}

TEST_F(SwitchesTest, TheFirstReceiverDecidesForAllAndTheServerForEverybody) {
    Enter();
    InteractionReceiver& first = AddLamp("first");
    InteractionReceiver& second = AddLamp("second");
    Turn();
    Controller->Connection()->Mode->SendModeChange(second.Id(), 1);
    Settle();
    EXPECT_EQ(StateOf(first), "Fresh");
    EXPECT_EQ(StateOf(second), "On");

    SceneNode& node = AddThing("switch");
    auto& toggle = node.Add<CommandBasedToggle>();
    toggle._entity = node.Get<Entities::Behaviours::EntityBehaviour>();
    toggle._command = Tap;
    toggle._receivers = {first, second};
    node.SetActive(true);
    Turn();
    Use(toggle);
    EXPECT_EQ(StateOf(first), "On");
    EXPECT_EQ(StateOf(second), "On");
    EXPECT_THAT(GameAudio::Playing(), testing::HasSubstr("bang bang "));
    Use(toggle);
    EXPECT_EQ(StateOf(first), "Off");
    EXPECT_EQ(StateOf(second), "Off");

    int refused = 0;
    toggle.OnDisabledCommand().Subscribe([&] { ++refused; });
    toggle.Enabled = false;
    EXPECT_TRUE(toggle.Commands().empty());
    EXPECT_EQ(refused, 1);
}

TEST_F(SwitchesTest, TheOwnersIdIsPutBeforeASwitchsIdOnce) {
    Enter();
    const auto registered = [](const std::string& id) {
        SceneNode& node = AddThing(id);
        auto& toggle = node.Add<CommandBasedToggle>();
        toggle._command = Make<Command>();
        toggle._entity = node.Get<Entities::Behaviours::EntityBehaviour>();
        toggle._entity->_manualRegister = true;
        node.SetActive(true);
        toggle.RegisterEntity("house");
        return toggle._entity->Id().ToString();
    };
    EXPECT_EQ(registered("door"), "house_door");
    EXPECT_EQ(registered("villa_door"), "villa_door");
}

TEST_F(SwitchesTest, AGateIsOpenWhileThePlayerStandsInFrontOfIt) {
    auto& player = Enter();
    InteractionReceiver& gate = AddLamp("gate");
    SceneNode& node = AddThing("sensor", {10, 0, 0});
    auto& volume = node.Add<BoxCollider>();
    volume.SetTrigger(true);
    volume.SetSize({2, 4, 2});
    node.Add<InteractionToggle>()._receivers = {gate};
    node.SetActive(true);
    Turn(Frame, 2);
    const auto walkTo = [&](const Vector3& place) {
        player.Root()->Transform().SetPosition(place);
        Turn(Frame, 4);
        Settle();
    };
    walkTo({10, 0, 0});
    EXPECT_EQ(StateOf(gate), "On");
    walkTo({0, 0, 0});
    EXPECT_EQ(StateOf(gate), "Off");
}

TEST_F(SwitchesTest, EachTapRequestsTheNextMode) {
    Enter();
    SceneNode& node = AddThing("fire");
    auto& lamp = node.Add<InteractionReceiver>();
    lamp._animator = node.Add<Animator>();
    lamp._animator->SetController(AssetOf(BuildLampController));
    auto& cycle = node.Add<EntityModeCycle>();
    cycle._command = Tap;
    cycle._statesToCycle = {3, 7};
    node.SetActive(true);
    Turn();
    std::vector<int> modes;
    for (int i = 0; i < 3; ++i) {
        Use(cycle);
        modes.push_back(lamp.Mode());
    }
    EXPECT_THAT(modes, testing::ElementsAre(3, 7, 3));
}
