/*
 * Carries an SDK event over to the main thread in two steps: the records are converted during the
 * SDK's call, and the result is raised from the main thread.
 */
#pragma once

#include "ads/data/RawAdData.h"
#include "ads/threading/RunOnMainThread.h"
#include "engine/core/Event.h"

namespace QLCore::Ads::Utils {

// Forwards an event of the mediation SDK on the main thread, with its records converted to RawAdData.
template <class... TBaseData>
class ActionMediator final : public Engine::Counted {
public:
    using Converter = Engine::Ref<RawAdData> (*)(const TBaseData&...);

    // The converter is a plain function pointer, so it cannot capture state.
    ActionMediator(Engine::SharedEvent<void(const TBaseData&...)>& event, Converter converter)
        : _converter(converter) {
        event.Subscribe(this, &ActionMediator::Mediate);
    }

    Engine::EventPort<void(RawAdData&)>& Converted() { return _converted; }

private:
    void Mediate(const TBaseData&... baseData) {
        // The converter runs here, before the hand-over, so the SDK's records need not outlive
        // this call. The captured Ref keeps the mediator alive until the event has been raised.
        RunOnMainThread(
            [self = Engine::Ref(this), data = _converter(baseData...)] { self->_converted.Raise(*data); });
    }

    const Converter _converter;
    Engine::Event<void(RawAdData&)> _converted;
};

}
