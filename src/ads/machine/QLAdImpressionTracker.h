#pragma once

#include "ads/events/QLAdEvents.h"
#include "ads/machine/QLAdStateContext.h"

namespace QLCore::Ads::AdTypes {

// Raises AdImpression when a provider reports an impression of the slot's own ad. Providers also report those
// of other slots.
class QLAdImpressionTracker final : public Engine::Counted {
public:
    QLAdImpressionTracker(
        Engine::Ref<Base::QLAdStateContext> context, Engine::Ref<Base::QLBaseAdEvents> adEvents);

private:
    void OnAdImpression(RawAdData& data);

    const Engine::Ref<Base::QLAdStateContext> _context;
    const Engine::Ref<Base::QLBaseAdEvents> _adEvents;
};

}
