#pragma once

#include "ads/threading/ComponentSingleton.h"

#include <deque>

namespace QLCore::Ads::Utils {

// Runs what it is given once in each frame, in order, and also what comes in meanwhile. So the library's host
// is never called from the midst of the library.
class AdsMainThreadDispatcher final : public ComponentSingleton<AdsMainThreadDispatcher> {
public:
    // From any thread.
    static void Execute(std::function<void()> action);

    // A failure ends the frame's turn; what is left waits for the next one.
    void OnFrame() override;

private:
    std::deque<std::function<void()>> _actionQueue;
};

}
