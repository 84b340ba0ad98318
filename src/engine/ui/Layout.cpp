#include "engine/ui/Layout.h"

#include "engine/core/Runtime.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

std::optional<LayoutSize> MeasureLayout(const Rectangle& rectangle, int axis) {
    std::optional<LayoutSize> size;
    const LayoutElement* overriding = nullptr;
    rectangle.Node().Visit<UiComponent>([&](const UiComponent& component) {
        if (!component.IsEnabled())
            return false;
        if (const auto* const element = dynamic_cast<const LayoutElement*>(&component)) {
            overriding = element;
            return false;
        }
        const auto* const measured = dynamic_cast<const ILayoutElement*>(&component);
        if (const std::optional<LayoutSize> own = measured ? measured->MeasureLayout(axis) : std::nullopt) {
            const LayoutSize before = size.value_or(LayoutSize());
            size = {std::max(before.Minimum, own->Minimum), std::max(before.Preferred, own->Preferred),
                std::max(before.Flexible, own->Flexible)};
        }
        return false;
    });
    const auto apply = [&](float LayoutSize::* part, const std::optional<Vector2>& authored) {
        if (!authored || (*authored)[axis] < 0)
            return;
        if (!size)
            size.emplace();
        *size.*part = (*authored)[axis];
    };
    if (overriding) {
        apply(&LayoutSize::Minimum, overriding->MinimumSize());
        apply(&LayoutSize::Preferred, overriding->PreferredSize());
        apply(&LayoutSize::Flexible, overriding->FlexibleSize());
    }
    if (size)
        size->Preferred = std::max(size->Preferred, size->Minimum);
    return size;
}

void RebuildLayout(Rectangle& rectangle) {
    if (!rectangle.Node().IsAsleep())
        Part<UiLoop>().Arrange(rectangle);
}

void UpdateCanvases() {
    auto& loop = Part<UiLoop>();
    // OnRectangleChanged callbacks may enable and disable canvases.
    const std::vector<Handle<Canvas>> canvases(loop.Canvases().begin(), loop.Canvases().end());
    for (const Handle<Canvas>& canvas : canvases) {
        if (canvas)
            canvas->FitToScreen();
    }
    loop.UpdateLayout();
}

void LayoutController::OnEnabled() {
    ++Rectangle()._layoutControllers;
    MarkForLayout();
}

void LayoutController::OnDisabled() {
    MarkForLayout();
    --Rectangle()._layoutControllers;
}

void LayoutElement::SetMinimumSize(std::optional<Vector2> size) {
    _minimum = size;
    MarkForLayout();
}

void LayoutElement::SetPreferredSize(std::optional<Vector2> size) {
    _preferred = size;
    MarkForLayout();
}

void LayoutElement::SetFlexibleSize(std::optional<Vector2> shares) {
    _flexible = shares;
    MarkForLayout();
}

void LayoutElement::SetIgnoresLayout(bool ignoresLayout) {
    _ignoresLayout = ignoresLayout;
    MarkForLayout();
}

void LayoutGroup::SetPadding(const LayoutPadding& padding) {
    _padding = padding;
    MarkForLayout();
}

void LayoutGroup::SetSpacing(const Vector2& spacing) {
    _spacing = spacing;
    MarkForLayout();
}

void LayoutGroup::SetChildAlignment(Engine::Alignment alignment) {
    _alignment = alignment;
    MarkForLayout();
}

std::vector<Rectangle*> LayoutGroup::ArrangedChildren() const {
    std::vector<Engine::Rectangle*> children;
    const SceneNode& node = Node();
    for (int i = 0; i < node.ChildCount(); ++i) {
        const SceneNode& child = node.Child(i);
        auto* const rectangle = dynamic_cast<Engine::Rectangle*>(&child.Transform());
        if (!rectangle || !child.IsActiveSelf())
            continue;
        bool isIgnored = false;
        child.Visit<LayoutElement>([&](const LayoutElement& element) {
            isIgnored = element.IsEnabled() && element.IgnoresLayout();
            return isIgnored;
        });
        if (!isIgnored)
            children.push_back(rectangle);
    }
    return children;
}

float LayoutGroup::PaddingAlong(int axis) const {
    return axis == 0 ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;
}

void LayoutGroup::PlaceChild(Engine::Rectangle& child, int axis, float position, std::optional<float> size) {
    Vector2 minimum = child.AnchorMin();
    Vector2 maximum = child.AnchorMax();
    minimum[axis] = maximum[axis] = axis == 0 ? 0.0f : 1.0f;
    Vector2 delta = child.SizeDelta();
    delta[axis] = size.value_or(child.Size()[axis]);
    Vector2 place = child.AnchoredPosition();
    place[axis] =
        axis == 0 ? position + delta.x * child.Pivot().x : -position - delta.y * (1 - child.Pivot().y);
    child.SetPlace(minimum, maximum, place, delta);
}

float LayoutGroup::StartOf(int axis, float needed) const {
    const float spare = Rectangle().Size()[axis] - PaddingAlong(axis) - needed;
    const Vector2 fraction = FractionOf(_alignment);
    return axis == 0 ? _padding.Left + spare * fraction.x : _padding.Top + spare * (1 - fraction.y);
}

void LinearLayout::SetControls(bool width, bool height) {
    _controls = {width, height};
    MarkForLayout();
}

void LinearLayout::SetExpands(bool width, bool height) {
    _expands = {width, height};
    MarkForLayout();
}

LayoutSize LinearLayout::Measure(const Engine::Rectangle& child, int axis) const {
    const auto index = static_cast<std::size_t>(axis);
    const std::optional<LayoutSize> wanted =
        _controls[index] ? Engine::MeasureLayout(child, axis) : std::nullopt;
    LayoutSize size;
    if (wanted)
        size = *wanted;
    else if (!_controls[index] || !_expands[index])
        size.Minimum = size.Preferred = child.Size()[axis];
    if (_expands[index])
        size.Flexible = std::max(size.Flexible, 1.0f);
    return size;
}

std::optional<LayoutSize> LinearLayout::MeasureLayout(int axis) const {
    LayoutSize all;
    const std::vector<Engine::Rectangle*> children = ArrangedChildren();
    for (const Engine::Rectangle* const child : children) {
        const LayoutSize size = Measure(*child, axis);
        if (axis == _along) {
            all.Minimum += size.Minimum;
            all.Preferred += size.Preferred;
            all.Flexible += size.Flexible;
        } else {
            all.Minimum = std::max(all.Minimum, size.Minimum);
            all.Preferred = std::max(all.Preferred, size.Preferred);
            all.Flexible = std::max(all.Flexible, size.Flexible);
        }
    }
    float extra = PaddingAlong(axis);
    if (axis == _along && !children.empty())
        extra += Spacing()[axis] * static_cast<float>(children.size() - 1);
    all.Minimum += extra;
    all.Preferred += extra;
    return all;
}

void LinearLayout::Arrange(int axis) {
    const std::vector<Engine::Rectangle*> children = ArrangedChildren();
    const bool controls = _controls[static_cast<std::size_t>(axis)];
    const float room = Rectangle().Size()[axis] - PaddingAlong(axis);
    if (axis != _along) {
        for (Engine::Rectangle* const child : children) {
            const LayoutSize wanted = Measure(*child, axis);
            float size = wanted.Preferred;
            if (controls)
                size = std::max(wanted.Flexible > 0 ? room : std::min(room, size), wanted.Minimum);
            PlaceChild(*child, axis, StartOf(axis, size), controls ? std::optional(size) : std::nullopt);
        }
        return;
    }

    std::vector<LayoutSize> wanted;
    LayoutSize all;
    for (const Engine::Rectangle* const child : children) {
        const LayoutSize& size = wanted.emplace_back(Measure(*child, axis));
        all.Minimum += size.Minimum;
        all.Preferred += size.Preferred;
        all.Flexible += size.Flexible;
    }
    const float gaps = children.empty() ? 0 : Spacing()[axis] * static_cast<float>(children.size() - 1);
    // If there is too little room, the children shrink from their preferred towards their minimum sizes; if
    // there is too much, the flexible ones grow.
    const float spare = room - gaps - all.Preferred;
    const float shrink = InverseLerp(all.Minimum, all.Preferred, room - gaps);
    const float growth = spare > 0 && all.Flexible > 0 ? spare / all.Flexible : 0;
    const bool isFilled = growth > 0 || (spare < 0 && controls);
    float position = StartOf(axis, isFilled ? std::max(room, all.Minimum + gaps) : all.Preferred + gaps);
    for (std::size_t i = 0; i < children.size(); ++i) {
        float size = wanted[i].Preferred;
        if (controls && spare < 0)
            size = Lerp(wanted[i].Minimum, wanted[i].Preferred, shrink);
        const float slot = size + wanted[i].Flexible * growth;
        if (controls) {
            PlaceChild(*children[i], axis, position, slot);
        } else {
            // The child keeps its size and is aligned within its share of the room.
            const Vector2 fraction = FractionOf(ChildAlignment());
            const float before = (slot - size) * (axis == 0 ? fraction.x : 1 - fraction.y);
            PlaceChild(*children[i], axis, position + before, std::nullopt);
        }
        position += slot + Spacing()[axis];
    }
}

void GridLayout::SetCellSize(const Vector2& size) {
    _cellSize = size;
    MarkForLayout();
}

void GridLayout::SetColumns(int columns) {
    _columns = std::max(columns, 0);
    MarkForLayout();
}

Vector2Int GridLayout::CountCells(int children) const {
    const auto rowsFor = [children](int perRow) { return (children + perRow - 1) / perRow; };
    if (_columns > 0)
        return {_columns, rowsFor(_columns)};
    const float step = _cellSize.x + Spacing().x;
    const float room = Rectangle().Width() - PaddingAlong(0) + Spacing().x + 0.001f;
    const int columns = step > 0 ? std::clamp(static_cast<int>(room / step), 1, std::max(children, 1)) : 1;
    return {columns, rowsFor(columns)};
}

std::optional<LayoutSize> GridLayout::MeasureLayout(int axis) const {
    const auto children = static_cast<int>(ArrangedChildren().size());
    const auto lengthOf = [&](int cells) {
        const int gaps = std::max(cells - 1, 0);
        return PaddingAlong(axis) + _cellSize[axis] * static_cast<float>(cells) +
               Spacing()[axis] * static_cast<float>(gaps);
    };
    const int cells = CountCells(children)[axis];
    // If the number of columns is free, the minimum width is one cell, the preferred width that of a square
    // grid.
    if (axis == 0 && _columns == 0)
        return LayoutSize{lengthOf(std::min(children, 1)),
            lengthOf(static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children))))), 0};
    return LayoutSize{lengthOf(cells), lengthOf(cells), 0};
}

void GridLayout::Arrange(int axis) {
    const std::vector<Engine::Rectangle*> children = ArrangedChildren();
    const auto count = static_cast<int>(children.size());
    if (count == 0)
        return;
    const Vector2Int cells = CountCells(count);
    // Children that do not fill one row take up less room.
    const int used = axis == 0 ? std::min(cells.x, count) : cells.y;
    const float step = _cellSize[axis] + Spacing()[axis];
    const float start = StartOf(axis, step * static_cast<float>(used) - Spacing()[axis]);
    for (int i = 0; i < count; ++i) {
        const Vector2Int cell(i % cells.x, i / cells.x);
        PlaceChild(*children[static_cast<std::size_t>(i)], axis,
            start + step * static_cast<float>(cell[axis]), _cellSize[axis]);
    }
}

void ContentFitter::SetFits(bool width, bool height) {
    _fits = {width, height};
    MarkForLayout();
}

void ContentFitter::Arrange(int axis) {
    if (!_fits[static_cast<std::size_t>(axis)])
        return;
    const std::optional<LayoutSize> wanted = MeasureLayout(Rectangle(), axis);
    if (!wanted)
        return;
    Vector2 size = Rectangle().Size();
    size[axis] = wanted->Preferred;
    Rectangle().SetSize(size);
}

}
