#pragma once

#include "engine/ui/Rectangle.h"

namespace Quenlow::Zimbary {

// Fits a panel into the safe area: the part of the screen that no part of the device covers.
class RectSafeAreaAdjustment final : public Engine::Component {
public:
    // Which edges are kept clear.
    enum class Orientation : int { Horizontal, Vertical, All };

    Engine::Handle<Engine::Rectangle> panel;
    Orientation _orientation = Orientation::All;
    bool _ignoreVertical = false;

    void OnFrame() override;

private:
    void Apply(const Engine::Rect& safeArea);

    Engine::Rect _lastSafeArea{0, 0, 0, 0};
};

}
