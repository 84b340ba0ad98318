#pragma once

#include "engine/ui/UiComponent.h"

namespace Engine {

// Hides the parts of children that lie outside its object's rectangle. These parts take no pointer events
// either.
class Mask final : public UiComponent {
public:
    void OnEnabled() override { MarkForDrawing(); }

    void OnDisabled() override { MarkForDrawing(); }
};

}
