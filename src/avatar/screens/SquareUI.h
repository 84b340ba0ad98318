#pragma once

#include "engine/ui/UiComponent.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Makes its rectangle a square when it starts. The fixed side keeps its length.
class SquareUI final : public Engine::UiComponent {
public:
    bool _fixedWidth = false;
    // Takes precedence over the width.
    bool _fixedHeight = false;

    void OnStarted() override {
        const Engine::Vector2 size = Rectangle().Size();
        if (_fixedHeight)
            Rectangle().SetSize(Engine::Vector2(size.y));
        else if (_fixedWidth)
            Rectangle().SetSize(Engine::Vector2(size.x));
    }
};

}
