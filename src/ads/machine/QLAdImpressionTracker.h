#pragma once

#include "ads/events/QLAdEvents.h"
#include "ads/machine/QLAdStateContext.h"

namespace QLCore::Ads::AdTypes {

// Reports that an ad of the slot has been seen, whenever a provider tells so. Providers also tell of other
// slots' ads.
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
