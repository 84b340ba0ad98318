/*
 * Arranges tiles in rows, columns and grids inside a box of 300 by 200 units and compares their
 * places after a frame. AddTile gives a child the wishes that the layout reads, Turn lets the
 * layout settle, and Places reports the result. Changes to texts, sizes or children wait for the
 * next frame unless RebuildLayout is called, so a test that read the places too early would see
 * the old ones.
 */
#include "engine/ui/Layout.h"
#include "support/UiTest.h"

using namespace Engine;

namespace {

struct LayoutTest : UiTest {
    Canvas& Screen = MakeCanvas("Screen");
    Rectangle& Box = AddRectangle(Screen.Node(), "Box");

    LayoutTest() { Box.SetSize({300, 200}); }

    // Without a preferred size the element expresses no wish. The flexible share is given for the
    // width alone.
    Rectangle& AddTile(std::optional<Vector2> preferred = Vector2(50, 20), float flexible = 0) {
        Rectangle& tile = AddRectangle(Box.Node(), "Tile");
        auto& element = tile.Node().Add<LayoutElement>();
        element.SetPreferredSize(preferred);
        element.SetFlexibleSize(Vector2(flexible, 0));
        return tile;
    }

    // The places of the box's children, from its upper left corner.
    std::vector<Rect> Places() const {
        std::vector<Rect> places;
        // Inactive children are in the list too, so the indices in the tests follow the order of
        // creation and not the visible tiles.
        for (const Handle<SceneNode>& child : Box.Node().Children()) {
            const auto& tile = child->Require<Rectangle>();
            // LocalPosition is the place of the pivot and Area is measured from it, so their sum
            // is the upper left corner in the box's space, whatever the pivot is.
            const Vector2 corner =
                Vector2(tile.LocalPosition()) + Vector2(tile.Area().X, tile.Area().Max().y);
            // The engine's y grows upwards; subtracting from the top of the box makes it grow
            // downwards, so that the first row is at 0.
            places.push_back(
                {corner.x - Box.Area().X, Box.Area().Max().y - corner.y, tile.Width(), tile.Height()});
        }
        return places;
    }
};

TEST_F(LayoutTest, RowsShareTheRoomThatIsLeft) {
    auto& row = Box.Node().Add<HorizontalLayout>();
    // The first two numbers are left and right: 300 - 10 - 20 leaves 270 units, and the first tile
    // starts at 10.
    row.SetPadding({10, 20, 5, 5});
    row.SetSpacing(10);
    AddTile();
    // The shares of 1 and 3 split the 100 units into 25 and 75, so the widths are 50, 75 and 125.
    // The tile without a share keeps its preferred 50.
    AddTile({{50, 20}}, 1);
    AddTile({{50, 20}}, 3);
    Turn();
    // Of 270 units, 20 are spacing and 150 are preferred: 100 are shared.
    EXPECT_EQ(Places(), (std::vector<Rect>{{10, 5, 50, 20}, {70, 5, 75, 20}, {155, 5, 125, 20}}));

    // Now 130 - 30 - 20 = 80 units remain for 150 preferred ones. The flexible shares no longer
    // matter, and each tile gets 80 / 3.
    Box.SetSize({130, 200});
    Turn();
    const float third = 80.0f / 3;
    EXPECT_THAT(Places()[2].Width, testing::FloatEq(third)) << "Missing room is taken from all equally.";
}

TEST_F(LayoutTest, ColumnsLeaveSizesAloneIfToldAndSkipWhatDoesNotTakePart) {
    auto& column = Box.Node().Add<VerticalLayout>();
    // The column now places its children but does not size them, so the preferred 50 by 20 of the
    // tiles is ignored in favour of the sizes set here.
    column.SetControls(false, false);
    column.SetChildAlignment(Alignment::LowerRight);
    AddTile().SetSize({40, 30});
    AddTile().Node().SetActive(false);
    Rectangle& free = AddTile();
    free.Place({0, 1}, {5, 5});
    // This tile takes no part. It stays centred on the upper left corner of the box, which puts
    // half of its 5 units outside, at -2.5.
    free.Node().Require<LayoutElement>().SetIgnoresLayout(true);
    AddTile().SetSize({20, 10});
    Turn();
    const std::vector<Rect> places = Places();
    // The two tiles that count are 30 and 10 high. Aligned to the bottom of 200 they start at 160
    // and 190, and their right edges meet 300. Nothing is left open for the inactive tile between
    // them.
    EXPECT_EQ(places[0], (Rect{260, 160, 40, 30}));
    EXPECT_EQ(places[2], (Rect{-2.5f, -2.5f, 5, 5}));
    EXPECT_EQ(places[3], (Rect{280, 190, 20, 10}));
}

TEST_F(LayoutTest, ElementsWithoutAPreferredSizeKeepTheirs) {
    auto& column = Box.Node().Add<VerticalLayout>();
    // The button has no layout element, so its present size serves as its wish.
    MakeButton(Box.Node(), "Button", "Button").Rectangle().SetSize({120, 30});
    MakeText(Box.Node(), "Text", "");
    AddTile();
    Turn();
    EXPECT_EQ(Places()[0], (Rect{0, 0, 120, 30}));
    EXPECT_EQ(Places()[2].Y, 30) << "An empty text wants no room.";
    // Expanding stretches the children across the column to 300, and their height stays as it was.
    column.SetExpands(true, false);
    Turn();
    EXPECT_EQ(Places()[0], (Rect{0, 0, 300, 30}));
}

TEST_F(LayoutTest, GridsAreFilledRowByRow) {
    auto& grid = Box.Node().Add<GridLayout>();
    // Three cells and two gaps take 3 * 90 + 2 * 10 = 290 of 300 units. A fourth cell would need
    // 390, so it begins the next row at 40 + 5.
    grid.SetCellSize({90, 40});
    grid.SetSpacing({10, 5});
    for (int i = 0; i < 4; ++i)
        AddTile();
    Turn();
    EXPECT_EQ(
        Places(), (std::vector<Rect>{{0, 0, 90, 40}, {100, 0, 90, 40}, {200, 0, 90, 40}, {0, 45, 90, 40}}));
    // A fixed number of columns overrules what would fit: the fourth tile is now the second of the
    // second row.
    grid.SetColumns(2);
    Turn();
    EXPECT_EQ(Places()[3], (Rect{100, 45, 90, 40}));
}

TEST_F(LayoutTest, ContentFitsAroundTextThatIsBroken) {
    Box.Node().Add<VerticalLayout>().SetPadding({10, 10, 10, 10});
    // Only the height follows the content. The width stays fixed, which is what forces the longer
    // text to break.
    Box.Node().Add<ContentFitter>().SetFits(false, true);
    UiText& text = MakeText(Box.Node(), "Text", "Word", 20);
    Turn();
    const float line = text.Rectangle().Height();
    EXPECT_FLOAT_EQ(Box.Height(), line + 20);

    text.SetText("Several words that need more than one line of this width, which is not large");
    EXPECT_FLOAT_EQ(Box.Height(), line + 20) << "It is settled when the frame is drawn,";
    RebuildLayout(Box);
    const float lines = static_cast<float>(text.Lines().Lines().size());
    EXPECT_GT(lines, 2);
    // A tenth is allowed for, since several lines need not be exactly as high as the same number
    // of single ones.
    EXPECT_GT(Box.Height(), line * lines * 0.9f) << "or now, if somebody asks.";
    EXPECT_GE(text.Rectangle().Height(), text.Lines().Size().y);
}

// The outer column needs the height of the row, which comes from the cell inside it. Each change
// is given a single frame, so the inner result has to reach the outer layout without a second one.
TEST_F(LayoutTest, NestedLayoutsAreSettledInOneFrame) {
    Box.Node().Add<VerticalLayout>().SetSpacing(10);
    Rectangle& row = AddRectangle(Box.Node(), "Row");
    row.Node().Add<HorizontalLayout>();
    Rectangle& below = AddTile();
    Rectangle& cell = AddRectangle(row.Node(), "Cell");
    auto& element = cell.Node().Add<LayoutElement>();
    element.SetPreferredSize(Vector2(30, 30));
    Turn();
    // The row is as high as its cell, so the tile below starts at 30 + 10, and at 70 + 10 after
    // the change.
    EXPECT_EQ(Places()[1].Y, 40);
    element.SetPreferredSize(Vector2(30, 70));
    Turn();
    EXPECT_EQ(Places()[1].Y, 80);
    cell.Node().SetActive(false);
    Turn();
    // An empty row is 0 high but still a child of the column, so the spacing of 10 remains.
    EXPECT_EQ(Places()[1].Y, 10);
    below.Node().SetSiblingIndex(0);
    Turn();
    EXPECT_EQ(Places()[0].Y, 0);
    Destroy(below.Node());
    Turn();
    EXPECT_EQ(Places().size(), 1);
    EXPECT_EQ(Places()[0].Y, 0);
}

}
