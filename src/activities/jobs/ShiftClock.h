#pragma once

#include "engine/scene/Component.h"
#include "world/activity/Activity.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Keeps the local player's time at work right while no HUD counts it, as behind a screen, and tells him when
// his shift has ended. Belongs on his scene object.
class ShiftClock final : public Engine::Component {
public:
    void OnFrame() override;

private:
    // The latest shift, and Clock::RealTime() when it began.
    std::optional<DetailedActivity> _shift;
    double _start = 0;
    // What the shift has earned, once its paid time is over.
    int _fullPay = 0;
};

}
