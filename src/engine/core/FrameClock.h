#pragma once

#include "engine/core/Clock.h"

#include <atomic>

namespace Engine::Detail {

// The state of the clocks: the frame loop writes it, and Clock reads it.
class FrameClock {
public:
    // Resets all clocks for a new run. If it is live, real time and UTC follow the machine's clocks;
    // otherwise only Advance moves them.
    void Start(bool isLive);
    void Advance(double seconds);

    // Whether real time follows the machine's clock.
    bool IsLive() const { return _isLive; }

    double RealTime() const;
    UtcTime UtcNow() const;
    void MoveUtc(UtcTime now);

    LocalTime ToLocal(UtcTime time) const;
    UtcTime ToUtc(LocalTime time) const;

    void SetLocalOffset(std::chrono::minutes offset) { _localOffset = offset; }

    double Duration = 0;
    double UnscaledDuration = 0;
    double SmoothedDuration = 0;
    double Time = 0;
    double UnscaledTime = 0;
    long FrameNumber = 0;
    float TimeScale = 1;
    static constexpr float StepLength = 0.02f;
    // Time since the last physics step, as a part of the step length: from 0 to below 1.
    float PartOfStep = 0;
    int TargetFrameRate = 30;

private:
    // Stands for the system's time zone, whose offset may change with summer time.
    static constexpr std::chrono::seconds SystemOffset = std::chrono::seconds::min();

    std::atomic<std::chrono::seconds> _localOffset{};
    std::atomic<bool> _isLive = false;
    std::chrono::steady_clock::time_point _began;
    std::atomic<double> _realTime = 0;
    // Microseconds since the epoch when the clock that UTC is counted with showed 0.
    std::atomic<long> _utcAtStart = 0;
};

// A global object, so that reading it costs nothing; each run of the engine resets it.
inline FrameClock theClock;

}
