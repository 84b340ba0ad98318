/*
 * Builds a ramp with three balls behind a gate, and a triangle of skittles on the ground beyond
 * its lower end. The stand's push presses the space key, Gate then switches its own node off, and
 * physics does the rest. Check counts the skittles that have tipped over.
 */
#include "engine/input/Input.h"
#include "physics/BoxCollider.h"
#include "physics/CapsuleCollider.h"
#include "physics/Rigidbody.h"
#include "physics/SphereCollider.h"
#include "Stand.h"

using namespace Engine;

namespace {

constexpr float Slope = 25;
constexpr int Rows = 4;

// Holds the balls back until the space key is pressed.
class Gate final : public Component {
public:
    void OnFrame() override {
        if (Part<Input>().At("<Keyboard>/space").IsPressed())
            Node().SetActive(false);
    }
};

// The position is in the ramp's space, so it follows the slope.
void AddBall(SceneNode& ramp, float x, const Color32& color) {
    SceneNode& ball = Content::AddShape(
        ramp, "Ball", Part<Primitives>().Sphere(), color, {{x, 0.32f, -1.4f}, Vector3(0.44f)});
    ball.Add<SphereCollider>();
    auto& body = ball.Add<Rigidbody>();
    // 7.5 times the mass of a skittle, so a ball isn't stopped by the first one it hits.
    body.SetMass(6);
    // Tests the whole way between two steps, so a fast ball can't pass through a thin body.
    body.SetDetection(CollisionDetection::Continuous);
}

// The origin is at the foot, so a skittle with y = 0 stands on the ground.
void AddSkittle(SceneNode& place, const Vector3& position) {
    SceneNode& skittle = place.AddChild("Skittle");
    skittle.Transform().SetLocalPosition(position);
    auto& box = skittle.Add<BoxCollider>();
    box.SetSize({0.16f, 0.6f, 0.16f});
    // Half the height, so the box reaches from 0 to 0.6, where the head ends as well.
    box.SetCenter({0, 0.3f, 0});
    // One body on the parent carries both shapes, which have no colliders of their own added here.
    skittle.Add<Rigidbody>().SetMass(0.8f);
    auto& shapes = Part<Primitives>();
    Content::AddShape(
        skittle, "Body", shapes.Cylinder(), {245, 241, 232}, {{0, 0.22f, 0}, {0.2f, 0.44f, 0.2f}});
    Content::AddShape(skittle, "Head", shapes.Sphere(), {200, 64, 60}, {{0, 0.5f, 0}, Vector3(0.2f)});
}

void Build(SceneNode& place) {
    // Down from the front to the back.
    SceneNode& ramp = place.AddChild("Ramp");
    // Half the board is 2 long and falls 2 * sin(25°) = 0.85, so at this height the lower end just
    // meets the ground, at about z = 0.2.
    ramp.Transform().SetLocalPosition({0, 0.85f, -1.6f});
    ramp.Transform().SetLocalEuler({Slope, 0, 0});
    Content::AddBox(ramp, "Board", {178, 134, 92}, {{0, 0, 0}, {2, 0.1f, 4}}).Add<BoxCollider>();
    for (const float side : {-1.0f, 1.0f})
        Content::AddBox(ramp, "Edge", {110, 78, 58}, {{side, 0.1f, 0}, {0.1f, 0.3f, 4}}).Add<BoxCollider>();
    Content::AddBox(place, "Support", {110, 78, 58}, {{0, 0.7f, -3}, {1.8f, 1.4f, 0.15f}});
    Content::AddBox(place, "Support", {110, 78, 58}, {{0, 0.25f, -0.6f}, {1.8f, 0.5f, 0.15f}});
    // Stands 0.3 down the slope from the balls. Its width of 1.9 fills the gap between the edges,
    // whose inner sides are at -0.95 and 0.95.
    SceneNode& gate = Content::AddBox(ramp, "Gate", {92, 140, 168}, {{0, 0.3f, -1.1f}, {1.9f, 0.5f, 0.06f}});
    gate.Add<BoxCollider>();
    gate.Add<Gate>();
    AddBall(ramp, -0.55f, {92, 96, 168});
    AddBall(ramp, 0, {224, 152, 70});
    AddBall(ramp, 0.55f, {98, 150, 96});

    // Row 0 has one skittle and each further row one more, 10 in all. Each row is centred: row 3
    // has x = -0.75, -0.25, 0.25 and 0.75.
    for (int row = 0; row < Rows; ++row) {
        for (int i = 0; i <= row; ++i)
            AddSkittle(place, {(static_cast<float>(i) - static_cast<float>(row) / 2) * 0.5f, 0,
                                  1.6f + static_cast<float>(row) * 0.42f});
    }
}

void Check(SceneNode& place) {
    int fallen = 0;
    // Skittles are direct children of the place. One counts as fallen when it leans by more than
    // 45 degrees, so one that was merely shoved along doesn't.
    for (const Handle<SceneNode>& child : place.Children())
        fallen += child->Name() == "Skittle" && Angle(child->Transform().Up(), Axis::Up) > 45;
    EXPECT_GE(fallen, 5);
    // The search must find inactive nodes too, as the gate is expected to be off.
    EXPECT_FALSE(place.FindDescendant("Gate")->IsActive());
}

}

// Balls that roll down a ramp into skittles.
Stand SkittlesStand() {
    return {"Skittles", {-5, 0, 1}, Build, {{"<Keyboard>/space", 3.2, 3.4}}, Check};
}
