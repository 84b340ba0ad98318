/*
 * Paints laid-out text with an optional selection behind it and a caret in front. Paint and
 * PaintedArea both take the layout from Lines() and add its positions to the rectangle's upper
 * left corner, so they have to agree on that corner.
 */
#include "engine/ui/UiText.h"

namespace Engine {

void UiText::SetMarking(std::optional<Marking> marking) {
    if (_marking == marking)
        return;
    _marking = marking;
    MarkForDrawing();
}

void UiText::OnTextChanged() {
    MarkForDrawing();
    MarkForLayout();
}

std::optional<LayoutSize> UiText::MeasureLayout(int axis) const {
    if (axis == 0)
        return LayoutSize{0, PreferredSize().x, 0};
    // Wrapped text gets its height from the present width, so axis 0 must be arranged before axis
    // 1, as UiLoop does.
    return LayoutSize{0, PreferredSize(Style().Wraps ? Rectangle().Width() : TextLayout::Endless).y, 0};
}

Rect UiText::PaintedArea() const {
    const TextLayout& layout = Lines();
    const Rect& area = Rectangle().Area();
    const Vector2 corner(area.X, area.Max().y);
    // Text may overflow its rectangle, so the area is widened to hold both.
    const Vector2 low = glm::min(area.Min(), corner + layout.Area().Min());
    Vector2 high = glm::max(area.Max(), corner + layout.Area().Max());
    // The width of a line is without the blanks at its end, behind which the caret may stand.
    if (_marking && _marking->Caret)
        high.x = std::max(high.x, corner.x + layout.PlaceOf(*_marking->Caret).x + _marking->CaretWidth);
    return Rect::Between(low, high);
}

void UiText::Paint(DrawList& list, const Engine::Color& color) {
    const TextLayout& layout = Lines();
    const Rect& area = Rectangle().Area();
    const Vector2 corner(area.X, area.Max().y);
    if (_marking) {
        for (const TextLayout::Line& line : layout.Lines()) {
            const std::size_t first = std::max(line.First, _marking->First);
            const std::size_t end = std::min(line.End, _marking->End);
            if (first >= end)
                continue;
            const float left = layout.PlaceOf(first).x;
            // The position at a line's end may already belong to the start of the next line, so
            // the line's own width is used there.
            const float right = end == line.End ? line.Left + line.Width : layout.PlaceOf(end).x;
            list.AddRectangle({corner.x + left, corner.y + line.Bottom, right - left, line.Top - line.Bottom},
                _marking->Color);
        }
    }
    layout.Paint(list, corner, color);
    if (_marking && _marking->Caret) {
        const TextLayout::Line& line = layout.LineOf(*_marking->Caret);
        // Centres the caret on the boundary between two characters.
        const float left = layout.PlaceOf(*_marking->Caret).x - _marking->CaretWidth / 2;
        list.AddRectangle(
            {corner.x + left, corner.y + line.Bottom, _marking->CaretWidth, line.Top - line.Bottom}, color);
    }
}

}
