#include "things/slots/OccupantView.h"

#include "engine/scene/Scene.h"
#include "things/items/Droppable.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities;
using namespace Entities::Messages;
using Behaviours::Droppable;
using Behaviours::EntityBehaviour;
using Components::TransformComponent;
using SlotSystem::OccupantView;

namespace {

class OccupantViewTest : public WorldTest {
protected:
    void Register(const char* id, SceneNode& node, EntitySystem::Components components = {}) {
        Await(EntityBehaviour::CreateOn(EntityId(id), node, std::move(components)));
    }

    void RegisterCup() { Register("cup", Cup, {Place}); }

    void Put(std::optional<EntityId> vessel) {
        Entities->Dispatcher().Dispatch(Make<OccupyMessage>(EntityId("cup"), std::move(vessel)));
        Turn(0, 3);
    }

    void MoveTo(const Vector3& position, const Vector3& euler = Vector3(0)) {
        Place->Apply(*Place, {.Position = position, .RotationEuler = euler});
    }

    Engine::Transform& CupPlace() { return Cup.Transform(); }

    SceneNode& Cup = NewNode("Cup");
    const Ref<TransformComponent> Place = Make<TransformComponent>();
};

}

TEST_F(OccupantViewTest, AThingFollowsItsVesselAndThenReturnsToItsOwnPosition) {
    SceneNode& left = NewNode("Left");
    SceneNode& right = NewNode("Right");
    Cup.Add<OccupantView>();
    Cup.Add<Droppable>();
    Register("left", left);
    Register("right", right);
    RegisterCup();
    MoveTo({1, 2, 3});
    EXPECT_EQ(CupPlace().Position(), Vector3(1, 2, 3));

    Put(EntityId("left"));
    EXPECT_EQ(Cup.Parent(), &left);
    EXPECT_EQ(CupPlace().LocalPosition(), Vector3(0)) << "wherever it was";
    MoveTo({4, 5, 6});
    EXPECT_EQ(CupPlace().LocalPosition(), Vector3(0));
    Put(EntityId("right"));
    EXPECT_EQ(Cup.Parent(), &right);
    MoveTo({7, 8, 9});
    EXPECT_EQ(CupPlace().LocalPosition(), Vector3(0));
    Put(std::nullopt);
    EXPECT_EQ(Cup.Parent(), nullptr);
    EXPECT_EQ(CupPlace().Position(), Vector3(7, 8, 9));
}

TEST_F(OccupantViewTest, TheLatestVesselCounts) {
    Cup.Add<OccupantView>();
    RegisterCup();
    Put(EntityId("left"));
    Put(EntityId("right"));
    SceneNode& right = NewNode("Right");
    Register("right", right);
    EXPECT_EQ(Cup.Parent(), &right);
    Register("left", NewNode("Left"));
    Turn(0, 2);
    EXPECT_EQ(Cup.Parent(), &right);
}

TEST_F(OccupantViewTest, ThePivotOfADroppedThingIsAtItsPosition) {
    SceneNode& foot = Cup.AddChild("Foot");
    foot.Transform().SetLocalPosition({0, 0.2f, 0});
    Cup.Add<Droppable>()._pivot = foot.Transform();
    RegisterCup();
    MoveTo({1, 2, 3}, {0, 90, 0});
    EXPECT_NEAR(Distance(CupPlace().Position(), {1, 1.8f, 3}), 0, 0.0001f);
    EXPECT_NEAR(CupPlace().LocalEuler().y, 90, 0.01f);
}
