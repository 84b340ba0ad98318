/*
 * Passes impressions from the providers to the slot's listeners. It subscribes once, in the
 * constructor, and not per state, so an impression is reported whatever state the machine is in.
 */
#include "ads/machine/QLAdImpressionTracker.h"

namespace QLCore::Ads::AdTypes {

QLAdImpressionTracker::QLAdImpressionTracker(
    Engine::Ref<Base::QLAdStateContext> context, Engine::Ref<Base::QLBaseAdEvents> adEvents)
    : _context(std::move(context))
    , _adEvents(std::move(adEvents)) {
    _context->ApplyToAllProviders([this](Base::IAdProvider& provider) {
        provider.OnAdImpression().Subscribe(this, &QLAdImpressionTracker::OnAdImpression);
    });
}

void QLAdImpressionTracker::OnAdImpression(RawAdData& data) {
    // With a slot for unit "a", an impression of unit "b" stops here, before its data is stamped
    // with this slot's location and id.
    if (data.Info.AdUnitId != _context->Config()->AdId())
        return;
    _context->StampOpportunity(data);
    _adEvents->AdImpression.Invoke(data);
}

}
