/*
 * Answers an ad request with a failure, built from the context's own data plus a fixed error.
 */
#include "ads/providers/NoOpAdProvider.h"

#include "ads/machine/QLAdStateContext.h"

namespace QLCore::Ads::AdTypes::Base {

template <class TProvider>
void NoOpAdProvider<TProvider>::RequestAd(const QLAdStateContext& context) {
    const Engine::Ref<RawAdData> data = context.ConvertToRawAdData();
    data->Error.Code = _errorCode;
    data->Error.Message = "Trying to load ad with noop ad provider";
    data->Error.AdLoadFailureInfo = data->Error.Message;
    _failedToLoad.Raise(*data);
}

// RequestAd is defined in this source file, so each interface used with the template needs an
// instantiation here.
template class NoOpAdProvider<IRewardedAdProvider>;
template class NoOpAdProvider<IInterstitialAdProvider>;

}
