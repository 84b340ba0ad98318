#pragma once

#include "engine/ui/UiComponent.h"

namespace Engine {

// Hides what lies outside its object's rectangle, also from pointers.
class Mask final : public UiComponent {
public:
    void OnEnabled() override { MarkForDrawing(); }

    void OnDisabled() override { MarkForDrawing(); }
};

}
