#include "engine/ui/Toggle.h"

namespace Engine {

void Toggle::SetValue(bool value, Notify notify) {
    if (_value == value)
        return;
    _value = value;
    ShowValue();
    if (notify == Notify::Listeners)
        _changed.Raise(value);
}

void Toggle::SetMark(Handle<Graphic> mark) {
    _mark = std::move(mark);
    ShowValue();
}

void Toggle::OnPointerClick(PointerEvent& event) {
    if (ReactsTo(event))
        SetValue(!_value);
}

void Toggle::ShowValue() {
    if (_mark)
        _mark->SetEnabled(_value);
}

}
