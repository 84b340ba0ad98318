#pragma once

#include "ads/threading/AdsMainThreadDispatcher.h"
#include "engine/core/Callback.h"

namespace QLCore::Ads::Utils {

// An event whose handlers are called later, by the AdsMainThreadDispatcher. Unlike other events it keeps the
// objects of its handlers alive until they are unsubscribed, so a host need not hold its listeners.
template <class T>
class MainThreadEventHandler {
public:
    using Handler = Engine::Callback<void(T&)>;

    void Subscribe(Handler handler) { _handlers.push_back(std::move(handler)); }

    // Removes the latest subscription of this handler. Events that were raised before still reach it.
    void Unsubscribe(const Handler& handler) {
        const auto found = std::ranges::find(_handlers.rbegin(), _handlers.rend(), handler);
        if (found != _handlers.rend())
            _handlers.erase(std::next(found).base());
    }

    void Invoke(T& data) const {
        for (const Handler& handler : _handlers)
            AdsMainThreadDispatcher::Execute([handler, data = Engine::Ref(&data)] { handler(*data); });
    }

private:
    std::vector<Handler> _handlers;
};

}
