#pragma once

#include "localserver/SimulatedPlayer.h"

#include <vector>

namespace LocalServer {

// Sends one guest after the other to the bar while somebody works there, so that there is always something to
// do but never a crowd.
class BarVisits {
public:
    // The guests are those who can get to the bar. The time is in seconds and must not decrease.
    void Update(double now, bool isSomebodyAtWork, const std::vector<SimulatedPlayer*>& guests);

private:
    double _next = 0;
    std::size_t _sentSoFar = 0;
};

}
