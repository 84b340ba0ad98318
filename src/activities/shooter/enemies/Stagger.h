#pragma once

#include "activities/shooter/enemies/EnemyConfig.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Hits make a zombie stagger if those of a single frame are hard enough together. The harder they are, the
// longer it lasts.
class Stagger {
public:
    bool IsStaggered() const { return _isStaggered; }

    // The remaining time. Before a stagger, it is the time that this frame's hits add up to.
    float Seconds() const { return _currentStaggerTimeSeconds; }

    // Whether hits add to the stagger time. They don't for a moment after a stagger has begun.
    bool CanGrow(const EnemyConfig& config) const;

    void Add(double damage, const EnemyConfig& config);

    // Called once a frame, after all hits. Returns whether a stagger begins.
    bool Begin(const EnemyConfig& config);

    void Pass(float seconds);

private:
    float _currentStaggerTimeSeconds = 0;
    bool _isStaggered = false;
    // Clock::RealTime() when the last stagger began.
    double _timeFromLastStagger = -std::numeric_limits<double>::infinity();
};

}
