#pragma once

namespace Engine {

// Keeps a live game at a frame rate. The machine sleeps in between.
class FramePacer {
public:
    // Sleeps until the next frame is due, and gives the seconds since the last one.
    double Wait(int framesPerSecond);

    // The seconds to sleep at this time before the next frame. A frame that comes late is not caught up by
    // others that come early.
    double SecondsUntilDue(double now, int framesPerSecond);

private:
    double _due = 0;
    double _last = -1;
};

}
