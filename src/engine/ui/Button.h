#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Engine {

// Raises an event when it is clicked, unless it cannot be used.
class Button final : public Selectable, public IPointerClickHandler {
public:
    EventPort<void()>& Clicked() { return _clicked; }

    void OnPointerClick(PointerEvent& event) override;

private:
    Event<void()> _clicked;
};

}
