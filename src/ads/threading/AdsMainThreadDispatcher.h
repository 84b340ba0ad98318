#pragma once

#include "ads/threading/ComponentSingleton.h"

#include <deque>

namespace QLCore::Ads::Utils {

// Runs queued actions in order, once in each frame, including those that are added meanwhile.
class AdsMainThreadDispatcher final : public ComponentSingleton<AdsMainThreadDispatcher> {
public:
    // Queues an action. May be called on any thread.
    static void Execute(std::function<void()> action);

    // If an action throws, the remaining ones wait for the next frame.
    void OnFrame() override;

private:
    std::deque<std::function<void()>> _actionQueue;
};

}
