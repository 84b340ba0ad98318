/*
 * Checks how a rectangle's place and size follow from its anchors, pivot and parent. There is no
 * canvas: a parent of 400 by 200 stands at the origin, and its children are measured right after
 * each change, without running a frame. The same place can be described by anchored position and
 * size, by offsets or by a point in the world, and the tests convert between these forms.
 * Templates and notices of changes are covered at the end.
 */
#include "engine/ui/Rectangle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

struct RectangleTest : EngineTest {
    SceneNode& Root = NewNode("Root");
    Rectangle& Parent = Root.Add<Rectangle>();
    Rectangle& Child = AddRectangle(Root, "Child");

    // The pivot of the parent is its middle, so in its own space it reaches from (-200, -100) to
    // (200, 100).
    RectangleTest() { Parent.SetSize({400, 200}); }
};

TEST_F(RectangleTest, AnchorsDecidePlaceAndSize) {
    struct Case {
        Vector2 AnchorMin, AnchorMax, Pivot, Position, Delta;
        Rect Expected; // in the parent's space
    };

    // In the second case the anchor is the upper left corner (-200, 100). The position moves the
    // pivot to (-190, 95), and 50 units down from there give y = 45. In the fourth the anchors
    // span the lower edge: 400 - 40 = 360 wide, and 10 above -100 gives -90.
    const std::vector<Case> cases{
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 50}, {-50, -25, 100, 50}},
        {{0, 1}, {0, 1}, {0, 1}, {10, -5}, {100, 50}, {-190, 45, 100, 50}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}, {-200, -100, 400, 200}},
        {{0, 0}, {1, 0}, {0.5f, 0}, {0, 10}, {-40, 30}, {-180, -90, 360, 30}},
        {{0.25f, 0.5f}, {0.75f, 0.5f}, {1, 0.5f}, {0, 0}, {0, 20}, {-100, -10, 200, 20}},
    };
    for (const Case& test : cases) {
        Child.SetPivot(test.Pivot);
        Child.SetPlace(test.AnchorMin, test.AnchorMax, test.Position, test.Delta);
        const Vector2 place(Child.LocalPosition());
        // Area is relative to the pivot, so the local position has to be added before it can be
        // compared in the parent's space.
        const Rect found{place.x + Child.Area().X, place.y + Child.Area().Y, Child.Width(), Child.Height()};
        EXPECT_EQ(found, test.Expected);
        // The offsets describe the same place.
        Child.SetOffsets(Child.OffsetMin(), Child.OffsetMax());
        // Setting the offsets it already has must change neither position nor size, or repeated
        // conversions would make a rectangle drift.
        EXPECT_EQ(Child.AnchoredPosition(), test.Position);
        EXPECT_EQ(Child.SizeDelta(), test.Delta);
    }
}

TEST_F(RectangleTest, ChildrenFollowTheirParentsSize) {
    // The margins are left, bottom, right and top: 400 - 10 - 30 = 360 and 200 - 20 - 40 = 140.
    Child.Fill(10, 20, 30, 40);
    Rectangle& grandchild = AddRectangle(Child.Node(), "Grandchild");
    grandchild.Fill();
    EXPECT_EQ(grandchild.Size(), Vector2(360, 140));
    Parent.SetSize({1000, 500});
    EXPECT_EQ(grandchild.Size(), Vector2(960, 440));
    // The margins are kept when the parent grows. They are 20 wider on the right and at the top,
    // which moves the middle by 10 to the left and down.
    EXPECT_EQ(grandchild.Position(), Vector3(-10, -10, 0));
}

TEST_F(RectangleTest, CornersInTheWorldGoRoundFromTheLowerLeft) {
    Parent.SetLocalScale(Vector3(2));
    Parent.SetPosition({100, 0, 0});
    Child.SetPivot({0, 0});
    Child.Place({0, 0}, {10, 20});
    // The lower left corner of the parent, (-200, -100), is doubled and moved by 100 to (-300,
    // -200). The child's 10 by 20 become 20 by 40. From there the order is up, right and down
    // again.
    const std::array<Vector3, 4> expected{
        Vector3(-300, -200, 0), Vector3(-300, -160, 0), Vector3(-280, -160, 0), Vector3(-280, -200, 0)};
    EXPECT_EQ(Child.WorldCorners(), expected);
    // Without a canvas, places in the world and on the screen are the same.
    EXPECT_TRUE(Child.ContainsScreenPoint({-290, -180}));
    EXPECT_FALSE(Child.ContainsScreenPoint({-270, -180}));
}

TEST_F(RectangleTest, APlaceInTheWorldBecomesAnAnchoredOne) {
    Child.Place({1, 1}, {10, 10});
    Child.SetPosition({0, 0, 5});
    // The anchor is the parent's upper right corner at (200, 100), so the origin lies at (-200,
    // -100) from it. The depth is taken over unchanged.
    EXPECT_EQ(Child.AnchoredPosition3D(), Vector3(-200, -100, 5));

    // Another parent keeps the place in the world, or the one within the parent.
    Rectangle& other = AddRectangle(Root, "Other");
    other.Place({0.5f, 0.5f}, {100, 100}, {50, 0});
    // The place in the world is kept by default, so the anchored position is recalculated for the
    // new parent.
    Child.Node().SetParent(&other.Node());
    EXPECT_EQ(Child.Position(), Vector3(0, 0, 5));
    Child.SetAnchoredPosition({0, 0});
    Child.Node().SetParent(&Root, OnReparent::KeepLocalPlace);
    // With KeepLocalPlace the anchored position stays (0, 0) and now refers to the root's upper
    // right corner. The depth of 5 has survived both moves.
    EXPECT_EQ(Child.Position(), Vector3(200, 100, 5));
}

void BuildTile(SceneNode& node) {
    node.SetName("Tile");
    // As wide as its parent and 60 high, with its middle 30 below the upper edge, so it touches
    // that edge.
    node.Add<Rectangle>().SetPlace({0, 1}, {1, 1}, {0, -30}, {0, 60});
    AddRectangle(node, "Inside").Fill(5, 5, 5, 5);
}

TEST_F(RectangleTest, TemplatesHaveTheirOwnSizeAndCopiesTheirParents) {
    const auto& tile = TemplateOf<Rectangle>(BuildTile);
    // A template has no parent to stretch across, so its width is 0. The copy gets the 400 of the
    // root, and the margins of 5 inside it leave 390 by 50.
    EXPECT_EQ(tile.Size(), Vector2(0, 60));
    const Rectangle& copy = Copy(tile, Handle<SceneNode>(Root));
    EXPECT_EQ(copy.Size(), Vector2(400, 60));
    EXPECT_EQ(copy.Node().FindPath("Inside")->Require<Rectangle>().Size(), Vector2(390, 50));
}

struct Listener final : Component {
    int Changes = 0;

    void OnRectangleChanged() override { ++Changes; }
};

TEST_F(RectangleTest, ComponentsAreNotifiedOfRealChangesOnly) {
    auto& listener = Child.Node().Add<Listener>();
    Child.SetSizeDelta(Child.SizeDelta());
    EXPECT_EQ(listener.Changes, 0);
    // Filling makes the child depend on its parent's size. This causes notices of its own, so the
    // count starts again before the parent changes.
    Child.Fill();
    listener.Changes = 0;
    Parent.SetSize({500, 500});
    // Width and height change together but are reported once.
    EXPECT_EQ(listener.Changes, 1);
}

}
