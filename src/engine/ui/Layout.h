#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// How large something wants to be along one axis. Room that is left over is shared in proportion to the
// flexible sizes.
struct LayoutSize {
    float Minimum = 0;
    float Preferred = 0;
    float Flexible = 0;
};

// A component that tells how large its object should be. Axis 0 is x, 1 is y; widths are set before heights
// are measured.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;

    // Returns none if any size will do.
    virtual std::optional<LayoutSize> MeasureLayout(int axis) const = 0;
};

// Base of the components that set the size or position of rectangles: of the children, or of the object
// itself. In the whole tree, widths are set before heights. Overrides of OnEnabled and OnDisabled must call
// the versions of this class.
class LayoutController : public UiComponent {
public:
    virtual void Arrange(int axis) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
};

// The size that the components of a rectangle's object want. None if no component wants any: the rectangle
// then keeps its size.
std::optional<LayoutSize> MeasureLayout(const Rectangle& rectangle, int axis);

// Updates the layout of a rectangle and all below it at once. Otherwise this happens when the frame is drawn.
void RebuildLayout(Rectangle& rectangle);

// Updates the layout of all canvases at once.
void UpdateCanvases();

// Overrides the size that the other components of its object want.
class LayoutElement final : public UiComponent {
public:
    const std::optional<Vector2>& MinimumSize() const { return _minimum; }

    void SetMinimumSize(std::optional<Vector2> size);

    const std::optional<Vector2>& PreferredSize() const { return _preferred; }

    void SetPreferredSize(std::optional<Vector2> size);

    // The shares of the room that is left over.
    const std::optional<Vector2>& FlexibleSize() const { return _flexible; }

    void SetFlexibleSize(std::optional<Vector2> shares);

    // Whether layouts above leave the object where it is.
    bool IgnoresLayout() const { return _ignoresLayout; }

    void SetIgnoresLayout(bool ignoresLayout);

    void OnEnabled() override { MarkForLayout(); }

    void OnDisabled() override { MarkForLayout(); }

private:
    std::optional<Vector2> _minimum;
    std::optional<Vector2> _preferred;
    std::optional<Vector2> _flexible;
    bool _ignoresLayout = false;
};

struct LayoutPadding {
    float Left = 0;
    float Right = 0;
    float Top = 0;
    float Bottom = 0;

    bool operator==(const LayoutPadding&) const = default;
};

// Base of the components that arrange the children of their object.
class LayoutGroup : public LayoutController, public ILayoutElement {
public:
    const LayoutPadding& Padding() const { return _padding; }

    void SetPadding(const LayoutPadding& padding);

    // The distance between neighbours.
    const Vector2& Spacing() const { return _spacing; }

    void SetSpacing(const Vector2& spacing);

    void SetSpacing(float spacing) { SetSpacing(Vector2(spacing)); }

    Engine::Alignment ChildAlignment() const { return _alignment; }

    void SetChildAlignment(Engine::Alignment alignment);

protected:
    // The active children that do not ignore the layout.
    std::vector<Engine::Rectangle*> ArrangedChildren() const;
    float PaddingAlong(int axis) const;
    // Sets the position of a child along one axis, counted from the upper left corner, and its size if there
    // is one.
    static void PlaceChild(Engine::Rectangle& child, int axis, float position, std::optional<float> size);
    // Where the children begin along an axis if they need this much room.
    float StartOf(int axis, float needed) const;

private:
    LayoutPadding _padding;
    Vector2 _spacing;
    Engine::Alignment _alignment = Engine::Alignment::UpperLeft;
};

// Places the children side by side, or one below the other.
class LinearLayout : public LayoutGroup {
public:
    // Whether the layout gives the children the width and the height that their components want, or else
    // keeps them.
    void SetControls(bool width, bool height);

    // Whether all children share the width and the height that is left over, or else only the flexible ones.
    void SetExpands(bool width, bool height);

    std::optional<LayoutSize> MeasureLayout(int axis) const override;
    void Arrange(int axis) override;

protected:
    explicit LinearLayout(int along)
        : _along(along) {}

private:
    LayoutSize Measure(const Engine::Rectangle& child, int axis) const;

    const int _along;
    std::array<bool, 2> _controls{true, true};
    std::array<bool, 2> _expands{false, false};
};

class HorizontalLayout final : public LinearLayout {
public:
    HorizontalLayout()
        : LinearLayout(0) {}
};

class VerticalLayout final : public LinearLayout {
public:
    VerticalLayout()
        : LinearLayout(1) {}
};

// Places the children in cells of one size, row by row from the upper left.
class GridLayout final : public LayoutGroup {
public:
    const Vector2& CellSize() const { return _cellSize; }

    void SetCellSize(const Vector2& size);

    // The number of cells in a row; 0 for as many as fit.
    int Columns() const { return _columns; }

    void SetColumns(int columns);

    std::optional<LayoutSize> MeasureLayout(int axis) const override;
    void Arrange(int axis) override;

private:
    Vector2Int CountCells(int children) const;

    Vector2 _cellSize{100};
    int _columns = 0;
};

// Sets the size of its own rectangle to the one that the other components of the object prefer.
class ContentFitter final : public LayoutController {
public:
    void SetFits(bool width, bool height);

    void Arrange(int axis) override;

private:
    std::array<bool, 2> _fits{true, true};
};

}
