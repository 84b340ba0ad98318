#pragma once

#include "engine/ui/UiComponent.h"

namespace Engine {

// Hides children where they lie outside its object's rectangle; there they take no pointer events either.
class Mask final : public UiComponent {
public:
    void OnEnabled() override { MarkForDrawing(); }

    void OnDisabled() override { MarkForDrawing(); }
};

}
