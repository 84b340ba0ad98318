/*
 * Keeps a draw list of the laid-out text and rebuilds it in List() only after the text, colour or
 * size has changed.
 */
#include "engine/ui/WorldText.h"

#include "engine/graphics/Picture.h"

namespace Engine {

WorldText::WorldText() {
    TextStyle style;
    style.Alignment = Alignment::MiddleCenter;
    SetStyle(style);
}

void WorldText::SetColor(const Engine::Color& color) {
    _color = color;
    _isCurrent = false;
}

void WorldText::SetSize(const Vector2& size) {
    _size = size;
    _isCurrent = false;
}

void WorldText::AddTo(Picture& picture) {
    // In local space the front is the side of negative z; an eye anywhere else gets nothing.
    if (Transform().ToLocal(picture.Eye()).z < 0)
        DrawListRenderer::AddTo(picture);
}

const DrawList& WorldText::List() {
    if (!std::exchange(_isCurrent, true)) {
        _list->Clear();
        // The layout starts at the upper left corner, which is (-10, 2.5) for a room of 20 by 5.
        LayoutIn(_size).Paint(*_list, {-_size.x / 2, _size.y / 2}, _color);
    }
    return *_list;
}

// Text 30 wide, aligned left in a room of 20, runs from -10 to 20, so the larger size is doubled
// around the centre.
Bounds WorldText::LocalBounds() const {
    // Text that is too large for the room may go beyond it on any side.
    const Vector2 size = glm::max(_size, LayoutIn(_size).Size()) * 2.0f;
    return {Vector3(), Vector3(size * 0.5f, 0)};
}

}
