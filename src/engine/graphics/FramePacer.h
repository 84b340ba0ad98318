#pragma once

namespace Engine {

// Limits a live game to a frame rate by sleeping between frames.
class FramePacer {
public:
    // Sleeps until the next frame is due, and returns the seconds since the last one.
    double Wait(int framesPerSecond);

    // Returns how long to sleep at the time `now` before the next frame, in seconds. After a late frame, the
    // following ones do not come earlier to make up for it.
    double SecondsUntilDue(double now, int framesPerSecond);

private:
    double _due = 0;
    double _last = -1;
};

}
