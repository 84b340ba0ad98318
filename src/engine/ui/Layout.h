#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// How much room something wants along one axis. What is left over is shared by the flexible parts.
struct LayoutSize {
    float Minimum = 0;
    float Preferred = 0;
    float Flexible = 0;
};

// A component that says how large its object should be. Axis 0 is x, 1 is y; the width is settled before the
// height is asked for.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;

    // None if any size will do.
    virtual std::optional<LayoutSize> MeasureLayout(int axis) const = 0;
};

// Base of the components that give rectangles their size or place: the children's, or the object's own.
// Widths are settled for the whole tree before heights. Overrides of OnEnabled and OnDisabled must call these
// versions as well.
class LayoutController : public UiComponent {
public:
    virtual void Arrange(int axis) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
};

// How large a rectangle should be, by the components of its object. None if none of them asks for a size: the
// rectangle then keeps its own.
std::optional<LayoutSize> MeasureLayout(const Rectangle& rectangle, int axis);

// Arranges a rectangle and all below it now. Without this it happens once, when the frame is drawn.
void RebuildLayout(Rectangle& rectangle);

// Brings the layout of all canvases up to date now.
void UpdateCanvases();

// Says how large its object should be, in place of the object's other components.
class LayoutElement final : public UiComponent {
public:
    const std::optional<Vector2>& MinimumSize() const { return _minimum; }

    void SetMinimumSize(std::optional<Vector2> size);

    const std::optional<Vector2>& PreferredSize() const { return _preferred; }

    void SetPreferredSize(std::optional<Vector2> size);

    // Shares of the room that is left over.
    const std::optional<Vector2>& FlexibleSize() const { return _flexible; }

    void SetFlexibleSize(std::optional<Vector2> shares);

    // Whether a layout above leaves the object where it is.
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

    // Between neighbours.
    const Vector2& Spacing() const { return _spacing; }

    void SetSpacing(const Vector2& spacing);

    void SetSpacing(float spacing) { SetSpacing(Vector2(spacing)); }

    Engine::Alignment ChildAlignment() const { return _alignment; }

    void SetChildAlignment(Engine::Alignment alignment);

protected:
    // The active children that do not ignore the layout.
    std::vector<Engine::Rectangle*> ArrangedChildren() const;
    float PaddingAlong(int axis) const;
    // Puts a child at a distance from the upper left corner.
    static void PlaceChild(Engine::Rectangle& child, int axis, float position, std::optional<float> size);
    // Where the children begin if they take up so much room.
    float StartOf(int axis, float needed) const;

private:
    LayoutPadding _padding;
    Vector2 _spacing;
    Engine::Alignment _alignment = Engine::Alignment::UpperLeft;
};

// Places the children side by side, or one below the other.
class LinearLayout : public LayoutGroup {
public:
    // Whether it gives the children the sizes that their components want, or else leaves those that they
    // have.
    bool ControlsWidth() const { return _controls[0]; }

    bool ControlsHeight() const { return _controls[1]; }

    void SetControls(bool width, bool height);

    // Whether children that it sizes are stretched over the room that is left, also those that did not ask.
    bool ExpandsWidth() const { return _expands[0]; }

    bool ExpandsHeight() const { return _expands[1]; }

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

    // How many cells a row has; 0 for as many as fit.
    int Columns() const { return _columns; }

    void SetColumns(int columns);

    // How many cells a column has: it then goes column by column. 0 for rows.
    int Rows() const { return _rows; }

    void SetRows(int rows);

    std::optional<LayoutSize> MeasureLayout(int axis) const override;
    void Arrange(int axis) override;

private:
    Vector2Int CountCells(int children) const;

    Vector2 _cellSize{100};
    int _columns = 0;
    int _rows = 0;
};

// Gives its own rectangle the size that the object's other components prefer.
class ContentFitter final : public LayoutController {
public:
    bool FitsWidth() const { return _fits[0]; }

    bool FitsHeight() const { return _fits[1]; }

    void SetFits(bool width, bool height);

    void Arrange(int axis) override;

private:
    std::array<bool, 2> _fits{true, true};
};

}
