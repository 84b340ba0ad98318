/*
 * Offers a purchase from an object in the world. Once the store is ready, the object's parent is
 * either hidden or its command starts to open the offer popup. The subscription comes after the
 * wait, so earlier clicks open nothing here.
 */
#include "store/world/WorldClickableOffer.h"

#include "store/catalogue/DynamicStoreService.h"
#include "store/screens/StoreHelper.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::Store {

using namespace Engine;
using ContentPassStore::StoreHelper;
using Utils::ServiceLocator;

Task<> WorldClickableOffer::Prepare() {
    co_await StoreHelper::WaitUntilReady(LifeToken());
    if (!OfferIsAvailableForPlayer())
        Node().Parent()->SetActive(false);
    else if (_showOffer)
        Commands().front()->Performed().Subscribe(this, &WorldClickableOffer::ShowOffer);
}

bool WorldClickableOffer::OfferIsAvailableForPlayer() const {
    return _offerTag.empty() ? StoreHelper::OfferIsAvailable(_offerId)
                             : StoreHelper::OfferWithTagIsAvailable(_offerTag);
}

void WorldClickableOffer::ShowOffer() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    // The offer is looked up by tag at each click; without a match, or if its id is empty,
    // _offerId is used.
    const Offering tagged =
        _offerTag.empty() ? nullptr : ServiceLocator::Get<DynamicStoreService>()->GetOfferByTag(_offerTag);
    StoreHelper::ShowContextualHardCurrencyOfferPopup(
        StoreHelper::Origin::World, tagged && !tagged->Id.empty() ? tagged->Id : _offerId);
}

}
