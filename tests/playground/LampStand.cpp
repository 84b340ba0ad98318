/*
 * Builds a mat with an unseen trigger box above it and a lamp that shows whether somebody is
 * inside the box. LampSwitch sits on the trigger's node, counts entries against exits and swaps
 * the lamp's shared material to match the count.
 */
#include "physics/BoxCollider.h"
#include "Stand.h"

using namespace Engine;

namespace {

constexpr Color32 Dark(84, 84, 92);
constexpr Color32 Lit(255, 226, 120);

// Lights the lamp while a person stands on the mat.
class LampSwitch final : public Component {
public:
    Handle<MeshRenderer> _lamp;
    int _visitors = 0;
    int _timesLit = 0;

    void OnTriggerEntered(Collider&) override {
        // Must run before Change, while the count is still the old one. If two people enter in
        // turn, the first finds 0 and adds 1, the second finds 1 and adds nothing.
        _timesLit += _visitors == 0;
        Change(1);
    }

    void OnTriggerLeft(Collider&) override { Change(-1); }

private:
    void Change(int visitors) {
        _visitors += visitors;
        // Going by the count keeps the lamp lit when one of two people leaves.
        _lamp->SetSharedMaterial(Content::Paint(_visitors > 0 ? Lit : Dark));
    }
};

void Build(SceneNode& place) {
    auto& shapes = Part<Primitives>();
    Content::AddShape(
        place, "Pole", shapes.Cylinder(), {96, 96, 104}, {{1.6f, 1.3f, 0.6f}, {0.12f, 2.6f, 0.12f}});
    SceneNode& lamp =
        Content::AddShape(place, "Lamp", shapes.Sphere(), Dark, {{1.6f, 2.8f, 0.6f}, Vector3(0.7f)});

    SceneNode& mat = Content::AddBox(place, "Mat", {170, 74, 74}, {{0, 0.02f, 0}, {1.8f, 0.04f, 1.4f}});
    auto& above = place.AddChild("Above the mat").Add<BoxCollider>();
    above.SetCenter({0, 0.5f, 0});
    // Covers the mat's area from the ground up to a height of 1. It is a node of its own, so the
    // mat's flat scale doesn't squash it.
    above.SetSize({mat.Transform().LocalScale().x, 1, mat.Transform().LocalScale().z});
    above.SetTrigger(true);
    above.Node().Add<LampSwitch>()._lamp = lamp.Require<MeshRenderer>();
}

void Check(SceneNode& place) {
    const auto& mat = *place.GetInChildren<LampSwitch>();
    // The walker stops at about z = 1.25 in the world, and the mat reaches from 0.5 to 1.9, so it
    // has entered once and not left.
    EXPECT_EQ(mat._visitors, 1);
    EXPECT_EQ(mat._timesLit, 1);
    // Relies on Paint giving the same material for the same colour.
    EXPECT_EQ(mat._lamp->SharedMaterial(), Content::Paint(Lit));
}

}

// A mat that lights a lamp while a person stands on it.
Stand LampStand() {
    return {"Lamp", {0, 0, 1.2f}, Build, {}, Check};
}
