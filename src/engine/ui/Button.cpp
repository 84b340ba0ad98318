#include "engine/ui/Button.h"

namespace Engine {

void Button::OnPointerClick(PointerEvent& event) {
    if (Answers(event))
        _clicked.Raise();
}

}
