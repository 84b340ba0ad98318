#pragma once

namespace Engine {

// A factor on all time limits of the network: Part<TimeLimits>(). Tests of servers that never answer make the
// limits shorter with it.
struct TimeLimits {
    // Counts for requests and connections that begin from now on.
    double Factor = 1;
};

}
