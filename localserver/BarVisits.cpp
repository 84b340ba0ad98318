#include "localserver/BarVisits.h"

namespace LocalServer {

void BarVisits::Update(double now, bool isSomebodyAtWork, const std::vector<SimulatedPlayer*>& guests) {
    // Seconds from the beginning of the work to the first visit, and from each visit to the next.
    constexpr double FirstDelay = 5;
    constexpr double Interval = 30;
    if (!isSomebodyAtWork || guests.empty()) {
        _next = now + FirstDelay;
    } else if (now >= _next) {
        _next = now + Interval;
        guests[_sentSoFar++ % guests.size()]->SendToBar();
    }
}

}
