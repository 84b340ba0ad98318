#pragma once

#include "engine/core/Clock.h"

namespace Engine {

// Measures real time while it runs. It does not run until it is started.
class Stopwatch {
public:
    void Start() {
        if (!_isRunning)
            _startedAt = Clock::RealTime();
        _isRunning = true;
    }

    void Stop() {
        _elapsed = Elapsed();
        _isRunning = false;
    }

    bool IsRunning() const { return _isRunning; }

    // Seconds that the stopwatch has run so far, without the pauses.
    double Elapsed() const { return _isRunning ? _elapsed + Clock::RealTime() - _startedAt : _elapsed; }

private:
    double _elapsed = 0;
    double _startedAt = 0;
    bool _isRunning = false;
};

}
