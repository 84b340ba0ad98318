#include "session/features/ModeFeature.h"
#include "things/houses/Buzzer.h"
#include "things/houses/devices/AudioToggle.h"
#include "things/houses/devices/ClosedCircuitTV.h"
#include "things/houses/devices/Elevator.h"
#include "things/houses/HouseService.h"
#include "things/items/AudioSourceController.h"
#include "things/ThingsTest.h"
#include "world/entities/components/ViewComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Behaviours::AudioSourceController;
using Entities::Behaviours::EntityBehaviour;
using Entities::Components::AudioSourceComponent;
using Entities::Components::ModeComponent;
using namespace Quenlow::Zimbary::Gameplay::House;
using Utils::ServiceLocator;

namespace {

class HouseDevicesTest : public ThingsTest {
protected:
    static Ref<Entities::EntityActor> Actor(const std::string& id) {
        return ServiceLocator::Get<Entities::EntitySystem>()->Get(Entities::EntityId(id));
    }

    // Makes a part on an inactive object. Its house registers it later.
    template <class T>
    static T& AddPart(const std::string& id) {
        SceneNode& node = AddThing(id);
        auto& part = node.Add<T>();
        part._entity = node.Get<EntityBehaviour>();
        part._entity->_manualRegister = true;
        return part;
    }

    // Gives the part to its house, as the house does when it starts.
    void AssignToHouse(Entities::IOwnableEntity& part) {
        part.SetOwner("house");
        part.RegisterEntity("house");
        Settle();
    }
};

}

TEST_F(HouseDevicesTest, ATelevisionShowsEverybodyTheSameCamera) {
    Enter();
    auto& television = AddPart<ClosedCircuitTV>("television");
    television._renderTexture = Make<RenderTexture>(8, 8);
    for (int i = 0; i < 3; ++i)
        television._cameras.emplace_back(television.Node().AddChild("Camera").Add<Camera>());
    auto& button = television.Node().AddChild("Button").Add<CCTVInteraction>();
    button._command = Tap;
    television._interactions = {button};
    television.Node().SetActive(true);
    Turn();
    AssignToHouse(television);
    const auto shown = [&] {
        std::string channels;
        for (const Handle<Camera>& camera : television._cameras)
            channels += camera->Node().IsActive() ? '1' : '0';
        return channels;
    };
    EXPECT_EQ(shown(), "100");
    for (const char* const next : {"010", "001", "100", "010"}) {
        Use(button);
        EXPECT_EQ(shown(), next);
    }
    EXPECT_EQ(Actor("house_television")->GetComponent<ModeComponent>()->Mode(), 1);

    // Invalid modes of other clients are ignored.
    for (const int channel : {3, -1}) {
        Controller->Connection()->Mode->SendModeChange(Entities::EntityId("house_television"), channel);
        Settle();
        EXPECT_EQ(shown(), "010") << channel;
    }

    int refused = 0;
    button.OnDisabledCommand().Subscribe([&] { ++refused; });
    button.Enabled = false;
    EXPECT_TRUE(button.Commands().empty());
    EXPECT_EQ(refused, 1);
}

TEST_F(HouseDevicesTest, ALiftBringsThePlayerToItsOtherFloor) {
    auto& player = Enter();
    SceneNode& doors = AddThing("lift");
    SceneNode& exit = NewNode("Exit");
    exit.Transform().SetPosition({4, 3, 2});
    exit.Transform().SetLocalEuler({0, 90, 0});
    auto& lift = doors.Add<Elevator>();
    lift._command = Tap;
    lift._target = exit.Transform();
    doors.SetActive(true);
    Turn();
    Use(lift);
    const Engine::Transform& place =
        player.Entity()->GetComponent<Entities::Components::ViewComponent>()->Root->Transform();
    EXPECT_NEAR(place.Position().x, 4, 0.01f);
    EXPECT_NEAR(place.Position().z, 2, 0.01f);
    EXPECT_GT(place.Forward().x, 0.99f);
}

TEST_F(HouseDevicesTest, ABellRingsThroughItsOwnEntity) {
    Enter();
    auto& bell = AddPart<Buzzer>("bell");
    bell._command = Tap;
    bell._audioId = 700'001;
    bell.Node().Add<AudioSourceController>()._isSfx = true;
    bell.Node().SetActive(true);
    Turn();
    AssignToHouse(bell);
    AssignToHouse(bell);
    Use(bell);
    EXPECT_EQ(Actor("house_bell")->GetComponent<AudioSourceComponent>()->AudioId(), 700'001);
}

TEST_F(HouseDevicesTest, ARadioPlaysInTheHouseOfThePlayerWhoTapsIt) {
    auto& player = Enter();
    const auto houses = Make<HouseService>();
    ServiceLocator::Add(houses);
    SceneNode& node = AddThing("radio");
    auto& radio = node.Add<AudioToggle>();
    radio._command = Tap;
    radio._musicId = 700'002;
    node.SetActive(true);
    SceneNode& house = AddThing("own");
    house.Add<AudioSourceController>();
    house.SetActive(true);
    Turn(Frame, 3);
    const auto music = [&] { return Actor("own")->GetComponent<AudioSourceComponent>()->AudioId(); };
    Use(radio);
    EXPECT_EQ(music(), -1) << "The player has no house yet.";

    houses->AddHouse(player.Entity()->Id(), Entities::EntityId("own"));
    Use(radio);
    EXPECT_EQ(music(), 700'002);
    Use(radio);
    EXPECT_EQ(music(), -1);
}
