#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Engine {

// A control that raises an event when it is clicked.
class Button final : public Selectable, public IPointerClickHandler {
public:
    EventPort<void()>& Clicked() { return _clicked; }

    void OnPointerClick(PointerEvent& event) override;

private:
    Event<void()> _clicked;
};

}
