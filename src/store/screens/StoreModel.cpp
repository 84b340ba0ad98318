/*
 * Turns the main store of the catalogue into the list of cells for one view, and composes the
 * message popups. InitializeModel waits for the services and fills the list; after a purchase the
 * controller calls UpdateDataList, which builds it anew. Both ways lead through Add, where the
 * view's filter and the player's items decide what stays.
 */
#include "store/screens/StoreModel.h"

#include "engine/core/Log.h"
#include "session/purchases/PurchaseService.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using Localization::LocalizationKey;
using PurchaseSystem::PurchaseService;
using ScreenFlow::ScreenManager;
using ScrollView::StoreCellData;
using UI::GenericPopup;
using Utils::ServiceLocator;

bool StoreModel::IsAsynchronousInitialization() const {
    // False can also mean that the service or its completion source doesn't exist yet, so it is no
    // proof that loading has finished.
    const Ref<PurchaseService> purchases = ServiceLocator::TryGet<PurchaseService>();
    return purchases && purchases->InitializationCompletionSource &&
           !purchases->InitializationCompletionSource->Task().IsCompleted();
}

Task<> StoreModel::InitializeModel(CancellationToken token) {
    co_await StoreHelper::WaitUntilReady(token);
    UpdateDataList();
}

void StoreModel::UpdateDataList() {
    // Clearing comes before the early return, so a missing store leaves an empty list instead of
    // old cells. A contextual popup closes when it gets an empty list.
    _cells.clear();
    const Ref<DynamicStoreService> catalogue = ServiceLocator::Get<DynamicStoreService>();
    // The store is missing if the game started without a network.
    const auto* groups = catalogue->Stores().Find(DynamicStoreService::MAIN_STORE_ID);
    if (!groups)
        return;
    for (const OfferGroupData& group : *groups) {
        for (const OfferData& offer : *group.Offers) {
            // A malformed offer must not prevent the others from being shown.
            Log::Guard([&] { Add({group.Offers, &offer}, group.Id); });
        }
    }
}

void StoreModel::Add(const Offering& offer, const std::string& group) {
    const DynamicStoreService::Cell cell =
        ServiceLocator::Get<DynamicStoreService>()->GetCellForOffer(offer->Id);
    if (!cell || !IsNeededOfferForView(*offer) || StoreHelper::UserHasItem(*offer->Product.Content.Items))
        return;
    StoreCellData data{cell, offer, _cellDelegate, group};
    // This is tested last, so the warning appears just for offers that the view would otherwise
    // show.
    if (data.OfferData())
        _cells.push_back(std::move(data));
    else
        Log::Warning("The offer " + offer->Id + " has ended.");
}

bool StoreModel::IsNeededOfferForView(const OfferData& offer) const {
    if (!_data.ContentPassTag)
        return _data.OfferId.empty() || StoreHelper::IsNeededOfferForView(offer, _data.OfferId);
    const auto pass =
        ServiceLocator::Get<ItemSystem::ItemService>()->ContentPassForTag(*_data.ContentPassTag);
    // If no pass belongs to the tag, no offer matches and the list stays empty, rather than
    // showing the whole store.
    return pass && std::ranges::find(*offer.Product.Content.Items, pass->Id(), &ProductItemData::Id) !=
                       offer.Product.Content.Items->end();
}

// --- Popups ---

GenericPopup::Args StoreModel::GetGenericPopupArgs(const std::string& titleKey, const std::string& contentKey,
    const std::string& descriptionAppend, const std::string& buttonTextKey, const std::string& contentArgs) {
    // The argument fills the placeholder of the localized text, while descriptionAppend is added
    // as it is, without localization.
    const std::string content =
        contentKey.empty() ? "" : LocalizationKey(contentKey, "").Localize(contentArgs);
    // The button closes whichever popup is in the foreground at the time of the click, so these
    // arguments suit a popup that is on top when its button is pressed.
    return {LocalizationKey(titleKey, "").Localize(), content + descriptionAppend,
        {LocalizationKey(buttonTextKey, "").Localize(),
            [] { ServiceLocator::Get<ScreenManager>()->CloseForegroundPopup(); }}};
}

// The product name is localized first and then inserted into the body as its argument.
GenericPopup::Args StoreModel::GetPurchaseRewardPopupArgs(const LocalizationKey& productNameLocalizationKey) {
    return GetGenericPopupArgs("PurchaseSuccessfulTitle", "PurchaseContentPassBodyKey", "", "OkKey",
        productNameLocalizationKey.Localize());
}

GenericPopup::Args StoreModel::GetGenericErrorPopupArgs() {
    return GetGenericPopupArgs("ErrorKey", "GenericErrorKey", "", "OkKey", "");
}

GenericPopup::Args StoreModel::GetTakenTodayPopupArgs() {
    return GetGenericPopupArgs("TakenTodayTitle", "TakenTodayText", "", "OkKey", "");
}

}
