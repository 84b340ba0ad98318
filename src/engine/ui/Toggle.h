#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Engine {

// A switch that a click turns on and off.
class Toggle final : public Selectable, public IPointerClickHandler {
public:
    bool Value() const { return _value; }

    void SetValue(bool value, Notify notify = Notify::Listeners);

    // The graphic that is visible only while the toggle is on, or none.
    const Handle<Graphic>& Mark() const { return _mark; }

    void SetMark(Handle<Graphic> mark);

    EventPort<void(bool)>& Changed() { return _changed; }

    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowValue();

    bool _value = false;
    Handle<Graphic> _mark;
    Event<void(bool)> _changed;
};

}
