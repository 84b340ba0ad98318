/*
 * Raises Clicked for a click only if ReactsTo() accepts it.
 */
#include "engine/ui/Button.h"

namespace Engine {

void Button::OnPointerClick(PointerEvent& event) {
    if (ReactsTo(event))
        _clicked.Raise();
}

}
