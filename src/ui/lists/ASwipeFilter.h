#pragma once

#include "engine/ui/ScrollArea.h"

namespace Vostra::VXCore::Utils::UiUtils::MultipleNestedScrollHelper {

// Belongs on an element within a scroll area. When a drag begins, its direction decides whether the element
// keeps the drag or the scroll area gets it.
class ASwipeFilter : public Engine::UiComponent,
                     public Engine::IBeginDragHandler,
                     public Engine::IDragHandler,
                     public Engine::IEndDragHandler {
public:
    // Gets the drags that the element does not keep; may be none.
    Engine::Handle<Engine::ScrollArea> _scrollTarget;
    // The directions that the element keeps.
    bool _blockVerticalSwipe = false;
    bool _blockHorizontalSwipe = false;
    // A drag has this direction if the share of its movement along the axis exceeds half of this value.
    float _horizontalSensibility = 1;
    float _verticalSensibility = 1;

    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;
    void OnDisabled() override;

protected:
    ASwipeFilter() = default;

private:
    // Called when a drag is passed on to the scroll target.
    virtual void OnPassedOn() {}

    // Called when a drag ends that was passed on.
    virtual void OnEnded() {}

    bool Keeps(const Engine::Vector2& movement) const;

    bool _isDragging = false;
    // The last event of the current drag. Other fingers are ignored meanwhile.
    std::optional<Engine::PointerEvent> _drag;
};

}
