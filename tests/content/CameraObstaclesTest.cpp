#include "content/Avatar.h"
#include "content/building/Furniture.h"
#include "content/things/Cafe.h"
#include "content/things/Stall.h"
#include "content/town/Lanterns.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "physics/BoxCollider.h"
#include "player/cameras/CameraWalls.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls;

namespace {

class CameraObstaclesTest : public EngineTest {
protected:
    // Boxes with two sides longer than this can fill the view.
    static constexpr float Large = 0.4f;

    CameraObstaclesTest() {
        SceneNode& node = NewNode("Camera");
        node.SetTag("MainCamera");
        node.Add<Camera>();
    }

    // Copies the boxes that can be seen or that stop something, without their behaviour.
    void CopyBoxes(const SceneNode& from, SceneNode& to) {
        const Transform& place = from.Transform();
        to.Transform().SetLocalPlace(place.LocalPosition(), place.LocalRotation(), place.LocalScale());
        to.SetLayer(from.Layer());
        if (const auto original = from.Get<BoxCollider>()) {
            auto& collider = to.Add<BoxCollider>();
            collider.SetCenter(original->Center());
            collider.SetSize(original->Size());
            collider.SetTrigger(original->IsTrigger());
        }
        if (const auto thing = from.Get<StandingThing>())
            to.Add<StandingThing>()._foot = thing->_foot;
        const auto renderer = from.Get<MeshRenderer>();
        const Vector3 size = place.LocalScale();
        const int largeSides = (size.x > Large) + (size.y > Large) + (size.z > Large);
        if (renderer && renderer->Mesh() == Part<Primitives>().Box() && largeSides >= 2)
            LargeBoxes.emplace_back(to);
        for (const Handle<SceneNode>& child : from.Children())
            CopyBoxes(*child, to.AddChild(child->Name()));
    }

    // The name of a large box that is so close to a camera that it fills the view, or an empty text. The
    // camera may have left the box out.
    std::string BoxAround(const Vector3& camera) const {
        constexpr float Close = 0.1f;
        const auto view = Camera::Main()->Get<ClearView>();
        for (const Handle<SceneNode>& box : LargeBoxes) {
            const auto thing = box->GetInParents<StandingThing>();
            if (thing && view->RestOf(thing->Place()) == 0)
                continue;
            const Vector3 size = box->Transform().LocalScale();
            const Vector3 place = glm::abs(box->Transform().ToLocal(camera)) * size;
            if (glm::all(glm::lessThan(place, size / 2.0f + Close)))
                return box->Name();
        }
        return "";
    }

    std::vector<Handle<SceneNode>> LargeBoxes;
};

}

TEST_F(CameraObstaclesTest, WallsBeamsAndCanopiesNeverFillTheViewOfPassersBy) {
    SceneNode& view = NewNode("View");
    Content::AddWallAvoidance(view);
    auto& walls = view.Require<CameraWalls>();
    for (const BuildFunction build : {Content::BuildCafe, Content::BuildStall}) {
        LargeBoxes.clear();
        SceneNode& thing = NewNode("Square").AddChild("Thing");
        CopyBoxes(TemplateOf(build), thing);
        Turn(0.02, 2);
        std::set<std::string> seen;
        for (float x = -4; x <= 4; x += 0.5f) {
            for (const float z : {-6.0f, -5.0f, -4.0f, -3.0f, 3.0f, 4.0f}) {
                const Vector3 head(x, 1.45f, z);
                for (float degrees = 0; degrees < 360; degrees += 10) {
                    const Vector3 camera = head + AngleAxis(degrees, Axis::Up) * Vector3(0, 1.15f, 5.4f);
                    seen.insert(BoxAround(walls.Limit(camera, head, 100)));
                }
            }
        }
        EXPECT_THAT(seen, testing::ElementsAre(""));
        thing.SetActive(false);
    }
}

TEST_F(CameraObstaclesTest, TapsPassAllOfATreeThatIsLeftOut) {
    SceneNode& garden = NewNode("Garden");
    Content::Building building(garden);
    for (const float x : {0.0f, 3.0f})
        Content::AddTree(Content::Site(building).At({x, 0, 0}), 1, 0);
    building.Finish();
    auto& view = Camera::Main()->Node().Add<ClearView>();
    view.LeaveOut(std::array{Vector3(0)}, 1);
    const auto parts = garden.GetAllInChildren<BoxCollider>();
    EXPECT_GT(parts.size(), 4);
    for (const auto& part : parts)
        EXPECT_EQ(view.RestOf(*part), part->Transform().Position().x == 0 ? 0 : 1) << part->Node().Name();
}

TEST_F(CameraObstaclesTest, TheGlowOfALampGoesWithIt) {
    SceneNode& town = NewNode("Town");
    Content::AddLanterns(town);
    auto& view = Camera::Main()->Node().Add<ClearView>();
    const auto lamps = town.GetAllInChildren<StandingThing>();
    ASSERT_FALSE(lamps.empty());
    // The first ones are glows, the last one is a lamp itself.
    view.LeaveOut(std::array{lamps.back()->Place()}, 1);
    int countLeftOut = 0;
    for (const auto& part : town.GetAllInChildren<MeshRenderer>())
        countLeftOut += part->Node().Name() == "Glass" && view.RestOf(*part) == 0;
    EXPECT_EQ(countLeftOut, 1);
}
