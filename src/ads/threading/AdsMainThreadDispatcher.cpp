/*
 * Queues actions on the main thread, whichever thread they come from, and runs them there in
 * OnFrame, so the queue needs no lock.
 */
#include "ads/threading/AdsMainThreadDispatcher.h"

#include "ads/threading/RunOnMainThread.h"

namespace QLCore::Ads::Utils {

void AdsMainThreadDispatcher::Execute(std::function<void()> action) {
    RunOnMainThread([action = std::move(action)] { Instance()._actionQueue.push_back(action); });
}

void AdsMainThreadDispatcher::OnFrame() {
    while (!_actionQueue.empty()) {
        // Removed before it runs, so an action that throws is not repeated in the next frame.
        const std::function<void()> action = std::move(_actionQueue.front());
        _actionQueue.pop_front();
        action();
    }
}

}
