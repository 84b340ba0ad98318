/*
 * Builds a door frame with a door that hangs on one post by a hinge joint and gives way to whoever
 * pushes it. The post's body is kinematic and holds the hinge still, while the door's own body is
 * free to turn about the vertical axis. Check reads the door's axes and position to tell a swing
 * from a door that was torn off or tilted.
 */
#include "physics/BoxCollider.h"
#include "physics/HingeJoint.h"
#include "Stand.h"

using namespace Engine;

namespace {

constexpr float Height = 2.2f;
constexpr float Width = 1.2f;

// The visible wood takes its measures from the collider, so the two can't drift apart.
SceneNode& AddPost(SceneNode& place, float x) {
    SceneNode& post = place.AddChild("Post");
    post.Transform().SetLocalPosition({x, 0, 0});
    auto& box = post.Add<BoxCollider>();
    box.SetCenter({0, Height / 2, 0});
    box.SetSize({0.2f, Height, 0.2f});
    Content::AddBox(post, "Wood", {110, 78, 58}, {box.Center(), box.Size()});
    return post;
}

void Build(SceneNode& place) {
    // The posts stand at x = -0.75 and 0.75. With a thickness of 0.2 they leave an opening of 1.3.
    SceneNode& post = AddPost(place, -Width / 2 - 0.15f);
    AddPost(place, Width / 2 + 0.15f);
    Content::AddBox(place, "Lintel", {110, 78, 58}, {{0, Height + 0.1f, 0}, {Width + 0.7f, 0.2f, 0.25f}});
    auto& frame = post.Add<Rigidbody>();
    // Forces don't move a kinematic body, so the door can't drag its post along.
    frame.SetKinematic(true);

    // The door's origin is at its hinge.
    SceneNode& door = place.AddChild("Door");
    door.Transform().SetLocalPosition({-Width / 2, 0.05f, 0});
    auto& leaf = door.Add<BoxCollider>();
    leaf.SetCenter({Width / 2, Height / 2, 0});
    // Slightly smaller than the opening, which leaves 0.075 to each post, so the leaf can turn
    // without jamming.
    leaf.SetSize({Width - 0.05f, Height - 0.1f, 0.08f});
    Content::AddBox(door, "Leaf", {92, 140, 168}, {leaf.Center(), leaf.Size()});
    auto& body = door.Add<Rigidbody>();
    body.SetMass(15);
    body.SetDamping(3);
    // Damping slows the door after a push, so it doesn't go on swinging freely.
    body.SetAngularDamping(3);
    auto& hinge = door.Add<HingeJoint>();
    hinge._connectedBody = frame;
    hinge._axis = Axis::Up;
}

void Check(SceneNode& place) {
    const Transform& door = place.FindDescendant("Door")->Transform();
    // The right axis starts as (1, 0, 0), and its z is the sine of the angle turned. Above 0.5
    // means more than 30 degrees towards +z, the way the walker goes.
    EXPECT_GT(door.Right().z, 0.5f) << "It has given way.";
    EXPECT_LT(Angle(door.Up(), Axis::Up), 2);
    EXPECT_LT(Distance(door.LocalPosition(), {-Width / 2, 0.05f, 0}), 0.05f)
        << "It still hangs on its hinge.";
}

}

// A door that swings open when a person walks into it.
Stand SwingDoorStand() {
    return {"Swing door", {0, 0, -2.5f}, Build, {}, Check};
}
