/*
 * Gathers the hits of a frame in a single number, which turns into the countdown once Begin
 * accepts it. Add doesn't ask CanGrow itself, so that check is up to the caller.
 */
#include "activities/shooter/enemies/Stagger.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using Engine::Clock;

bool Stagger::CanGrow(const EnemyConfig& config) const {
    return Clock::RealTime() - _timeFromLastStagger >= static_cast<double>(config._timeToAllowNextStagger);
}

void Stagger::Add(double damage, const EnemyConfig& config) {
    const float seconds = config._damageWeightToStaggerSeconds * static_cast<float>(damage);
    // With the default config, 20 damage add 0.5 seconds, while 40 would add 1 and are capped at
    // 0.75.
    _currentStaggerTimeSeconds = std::min(_currentStaggerTimeSeconds + seconds, config._maxStaggerTime);
}

bool Stagger::Begin(const EnemyConfig& config) {
    if (_isStaggered)
        return false;
    // Weak hits are cleared below so that they don't pile up over frames: by default, 8 damage
    // make 0.2 seconds, under the threshold of 0.25.
    _isStaggered = _currentStaggerTimeSeconds >= config._staggerThreshold;
    if (_isStaggered)
        _timeFromLastStagger = Clock::RealTime();
    else
        _currentStaggerTimeSeconds = 0;
    return _isStaggered;
}

void Stagger::Pass(float seconds) {
    if (!_isStaggered)
        return;
    _currentStaggerTimeSeconds = std::max(_currentStaggerTimeSeconds - seconds, 0.0f);
    _isStaggered = _currentStaggerTimeSeconds > 0;
}

}
