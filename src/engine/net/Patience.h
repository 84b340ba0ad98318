#pragma once

namespace Engine {

// The network's time limits are in real time. Tests of servers that never answer make all of them shorter.
struct Patience {
    // So much of each limit counts for what begins from now on.
    double Factor = 1;
};

}
