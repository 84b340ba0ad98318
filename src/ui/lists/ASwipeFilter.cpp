#include "ui/lists/ASwipeFilter.h"

namespace Vostra::VXCore::Utils::UiUtils::MultipleNestedScrollHelper {

using namespace Engine;

bool ASwipeFilter::Keeps(const Vector2& movement) const {
    const float length = glm::length(movement);
    const Vector2 direction = length > 1e-5f ? glm::abs(movement / length) : Vector2(0);
    return (_blockVerticalSwipe && direction.y > _verticalSensibility * 0.5f) ||
           (_blockHorizontalSwipe && direction.x > _horizontalSensibility * 0.5f);
}

void ASwipeFilter::OnBeginDrag(PointerEvent& event) {
    if (_drag)
        return;
    _drag = event;
    _isDragging = Keeps(event.Delta);
    if (_isDragging)
        return;
    OnPassedOn();
    if (_scrollTarget)
        _scrollTarget->OnBeginDrag(event);
}

void ASwipeFilter::OnDrag(PointerEvent& event) {
    if (!_drag || _drag->Id != event.Id)
        return;
    _drag = event;
    if (!_isDragging && _scrollTarget)
        _scrollTarget->OnDrag(event);
}

void ASwipeFilter::OnEndDrag(PointerEvent& event) {
    if (!_drag || _drag->Id != event.Id)
        return;
    _drag.reset();
    if (std::exchange(_isDragging, false))
        return;
    OnEnded();
    if (_scrollTarget)
        _scrollTarget->OnEndDrag(event);
}

void ASwipeFilter::OnDisabled() {
    // A disabled component does not receive the end of the drag.
    if (std::optional<PointerEvent> last = _drag)
        OnEndDrag(*last);
}

}
