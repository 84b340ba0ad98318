#pragma once

#include "engine/core/Clock.h"

#include <atomic>

namespace Engine::Detail {

// What the frame loop writes and Clock reads.
class FrameClock {
public:
    // A new run begins: either by the machine's clocks or by hand.
    void Start(bool isLive);
    void Advance(double seconds);

    // Whether real time is the machine's.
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
    float StepLength = 0.02f;
    // How much of the way from the last physics step to the next one has passed, below 1.
    float PartOfStep = 0;
    int TargetFrameRate = 30;

private:
    // No offset: local time is the machine's, which may keep summer time.
    static constexpr std::chrono::seconds OfTheMachine = std::chrono::seconds::min();

    std::atomic<std::chrono::seconds> _localOffset{};
    std::atomic<bool> _isLive = false;
    std::chrono::steady_clock::time_point _began;
    std::atomic<double> _realTime = 0;
    // Microseconds since the epoch, at real time 0.
    std::atomic<long> _utcAtStart = 0;
};

// There is one, so that reading it costs nothing; each run of the engine starts it anew.
inline FrameClock theClock;

}
