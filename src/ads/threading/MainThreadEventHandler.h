#pragma once

#include "ads/threading/AdsMainThreadDispatcher.h"
#include "engine/core/Callback.h"

namespace QLCore::Ads::Utils {

// An event whose handlers are called later, by the AdsMainThreadDispatcher. Unlike other events it holds its
// handlers' objects until they are taken out: a host may hand over a listener and forget it.
template <class T>
class MainThreadEventHandler {
public:
    using Handler = Engine::Callback<void(T&)>;

    void Subscribe(Handler handler) { _handlers.push_back(std::move(handler)); }

    // Takes out the latest subscription of this handler. What has been raised by then still comes.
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
