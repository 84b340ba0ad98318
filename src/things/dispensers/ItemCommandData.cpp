#include "things/dispensers/ItemCommandData.h"

#include "services/ads/AdsService.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/screens/StoreHelper.h"
#include "things/items/ItemName.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;
using Entities::Clickable::AMetadata;
using ItemSystem::AItem;
using Store::ContentPassStore::StoreHelper;
using Utils::ServiceLocator;

void ItemCommandData::Init() {
    using Entities::Clickable::InteractionCommand;
    _interactionCommand = nullptr;
    _interactionCommandForRent = nullptr;
    const Ref<AItem> item = ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem(_itemId);
    if (!item)
        return;
    const std::string offer = FindOffer();
    Entities::Clickable::MetadataList metadata{
        Entities::Clickable::NameOf(*item), Make<AMetadata::Icon>(item->Icon())};
    if (!item->IsStorePack() ||
        ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->UserHasAccessToItem(*item)) {
        _interactionCommand =
            Make<InteractionCommand>(_command, InteractionCommand::DEFAULT_DISTANCE, metadata);
        _interactionCommand->Performed().Subscribe(
            this, [this, offer, item] { _onPerformed.Raise({offer, item}); });
        return;
    }
    // An item without an offer can be neither bought nor rented.
    if (offer.empty())
        return;
    metadata.push_back(Make<AMetadata::Offer>(offer));
    _interactionCommand =
        Make<InteractionCommand>(_buyItemCommand, InteractionCommand::DEFAULT_DISTANCE, metadata);
    _interactionCommand->Performed().Subscribe(this,
        [offer] { StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::World, offer); });
    if (!_rentItemCommand)
        return;
    _interactionCommandForRent =
        Make<InteractionCommand>(_rentItemCommand, InteractionCommand::DEFAULT_DISTANCE, metadata);
    _interactionCommandForRent->Performed().Subscribe(this, [this, offer, item] {
        ServiceLocator::Get<Ads::AdsService>()->ShowRewardedAd(
            {this, [this, offer, item] { _onPerformed.Raise({offer, item, true}); }});
    });
}

std::string ItemCommandData::FindOffer() const {
    if (_offerTag.empty())
        return _offerId;
    // There is no catalogue until it is known where the player is.
    const auto catalogue = ServiceLocator::TryGet<Store::DynamicStoreService>();
    const Store::Offering offer = catalogue ? catalogue->GetOfferByTag(_offerTag) : nullptr;
    return offer ? offer->Id : "";
}

}
