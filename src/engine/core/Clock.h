#pragma once

#include <chrono>

namespace Engine {

using UtcTime = std::chrono::sys_time<std::chrono::microseconds>;
using LocalTime = std::chrono::local_time<std::chrono::microseconds>;

// Every clock that the game reads. The frame loop moves them; tests move them by hand. The frame's times are
// for the main thread only; real time and UTC may be read on any thread.
class Clock {
public:
    // Scaled duration of this frame in seconds; inside a physics step, the length of the step.
    static float FrameDuration();
    static float UnscaledFrameDuration();
    // The unscaled duration, averaged over recent frames.
    static float SmoothedFrameDuration();
    static long FrameNumber();

    // Scaled seconds of all frames since the start.
    static double Time();
    // Unscaled seconds of all frames since the start.
    static double UnscaledTime();
    // Seconds since the start, also between frames.
    static double RealTime();

    static UtcTime UtcNow();
    static LocalTime LocalNow();

    // Converts UTC to the player's local time, with the offset that holds at that time.
    static LocalTime ToLocal(UtcTime time);
    // Converts the player's local time to UTC, with the offset that holds at that time.
    static UtcTime ToUtc(LocalTime time);

    static float TimeScale();
    static void SetTimeScale(float scale);

    // Seconds of scaled time between two physics steps.
    static float StepLength();

    // The frame rate that the loop aims at.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);

    // Sets UTC. The clock goes on from there.
    static void SetUtcNow(UtcTime now);
    // Sets how far local time is ahead of UTC, in place of the system's time zone.
    static void SetLocalOffset(std::chrono::minutes offset);
};

}
