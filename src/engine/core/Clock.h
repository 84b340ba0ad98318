#pragma once

#include <chrono>

namespace Engine {

using UtcTime = std::chrono::sys_time<std::chrono::microseconds>;
using LocalTime = std::chrono::local_time<std::chrono::microseconds>;

// Every clock that the game reads. The frame loop moves them; tests move them by hand. The frame's times are
// for the main thread only; real time and UTC may be read on any thread.
class Clock {
public:
    // Seconds that this frame stands for, scaled; inside a physics step, the length of the step.
    static float FrameDuration();
    static float UnscaledFrameDuration();
    // The frame's duration averaged over recent frames.
    static float SmoothedFrameDuration();
    static long FrameNumber();

    // Scaled and unscaled seconds of all frames since the start.
    static double Time();
    static double UnscaledTime();
    // Seconds since the start, also between frames.
    static double RealTime();

    static UtcTime UtcNow();
    static LocalTime LocalNow();

    // The player's local time at another moment, and back.
    static LocalTime ToLocal(UtcTime time);
    static UtcTime ToUtc(LocalTime time);

    static float TimeScale();
    static void SetTimeScale(float scale);

    // Seconds of scaled time between two physics steps.
    static float StepLength();
    static void SetStepLength(float seconds);

    // Frames a second that the loop aims at.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);

    // Sets UTC and how far local time is ahead of it. The clocks go on from there as the frames move them.
    static void SetUtcNow(UtcTime now);
    static void SetLocalOffset(std::chrono::minutes offset);
};

}
