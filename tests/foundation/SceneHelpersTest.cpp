/*
 * Covers small scene helpers: pivots relative to their object, layer lookup by name, palette
 * colours and signs that turn with the camera. Each test builds the few nodes it needs and calls
 * the helper directly, without running a frame.
 */
#include "foundation/scene/ColorPalette.h"
#include "foundation/scene/FaceToCamera.h"
#include "foundation/scene/SceneExtensions.h"

#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Quenlow::Zimbary::Gameplay::Utils::Extensions;

class SceneHelpersTest : public EngineTest {};

TEST_F(SceneHelpersTest, APivotIsExpressedInTheSpaceOfItsObject) {
    SceneNode& seat = NewNode("Seat");
    // The seat is moved and turned so that a result in world space would differ from the expected
    // local one.
    seat.Transform().SetPlacement({1, 2, 3}, FromEuler({0, 90, 0}));
    SceneNode& pivot = seat.AddChild("Pivot");
    pivot.Transform().SetLocalPosition({0, 0, 4});
    pivot.Transform().SetLocalRotation(FromEuler({10, 20, 30}));

    const PivotLocals seen = ComputePivotLocals(seat.Transform(), pivot.Transform());
    EXPECT_LT(glm::distance(seen.Position, Vector3(0, 0, 4)), 1e-5);
    // The inverse rotation undoes that of the pivot.
    const Quaternion straight = seen.InverseRotation * pivot.Transform().LocalRotation();
    // A quaternion and its negative are the same rotation, so a w of 1 or -1 both mean no
    // rotation.
    EXPECT_NEAR(std::abs(straight.w), 1, 1e-5);

    EXPECT_EQ(ComputePivotLocals(seat.Transform(), nullptr).Position, Vector3(0));
    EXPECT_EQ(GetFullName(pivot), "Seat/Pivot");
}

TEST_F(SceneHelpersTest, LayersAreFoundByName) {
    Part<Layers>().SetName(5, "Ground");
    // The mask holds layers 0 and 5. A name that no layer has is not contained, even in the mask
    // of all layers.
    EXPECT_TRUE(Contains({1 | 1 << 5}, "Ground"));
    EXPECT_FALSE(Contains({1}, "Ground"));
    EXPECT_FALSE(Contains(LayerMask::All(), "Moon"));
}

TEST_F(SceneHelpersTest, AColourComesFromItsPaletteOrIsItsOwn) {
    const Ref<ColorPalette> palette = Make<ColorPalette>();
    palette->_entries.Set("friend", Color(0, 1, 0));
    ColorPalette::Reference reference{nullptr, Color(1, 0, 0), "friend"};
    // Without a palette the name is ignored and the reference's own colour counts.
    EXPECT_EQ(reference.Value(), Color(1, 0, 0));
    reference._palette = palette;
    EXPECT_EQ(reference.Value(), Color(0, 1, 0));
    reference._name = "foe";
    // With a palette there is no falling back to the own colour: an unknown name throws.
    EXPECT_THROW(reference.Value(), KeyNotFoundError);
}

TEST_F(SceneHelpersTest, ASignTurnsAsTheMainCameraLooks) {
    SceneNode& eye = NewNode("Eye");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    eye.Transform().SetEuler({0, 40, 0});
    SceneNode& sign = NewNode("Sign");
    auto& facing = sign.Add<Behaviours::FaceToCamera>();
    Camera& other = NewNode("Other").Add<Camera>();
    // The camera passed in is not turned. A yaw of 40 therefore proves that the sign follows the
    // camera tagged as main and not the one that renders.
    facing.OnWillRender(other);
    EXPECT_NEAR(sign.Transform().Euler().y, 40, 1e-3);
}
