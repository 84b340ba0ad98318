#include "content/store/Offers.h"

#include "content/store/OfferPictures.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::Zimbary::Localization::LocalizationKey;
using Store::StoreCellConfiguration;
using TagSystem::TagListing;
namespace TagId = TagSystem::TagId;

namespace {

struct Card {
    const char* Offer;
    LocalizationKey Title;
    LocalizationKey Description;
    const char* Tag = TagId::Default;
};

const LocalizationKey PassName("FoundersPass", "Founder's pass");
const LocalizationKey PassText(
    "FoundersPassText", "An off-roader, boots, square glasses, a guitar for your back");

std::vector<Card> Cards() {
    const LocalizationKey garment("StoreGarment", "To wear");
    const LocalizationKey walk("StoreWalk", "A way to walk");
    return {
        {"gems-free", {"StoreFreeGems", "A bag of gems"}, {"StoreFreeGemsText", "{0} gems, once a day"},
            TagId::HardCurrency},
        {"crown", {"AvatarItemCrown", "Crown"}, garment},
        {"wings", {"AvatarItemWings", "Wings"}, garment},
        {"sunglasses", {"AvatarItemSunglasses", "Sunglasses"}, garment},
        {"seaside-set", {"StoreSeasideSet", "A day by the sea"},
            {"StoreSeasideSetText", "Straw hat, striped shirt and wellingtons"}},
        {"bouncy-walk", {"CustomWalk2", "Bouncy"}, walk},
        {"villa", {"HouseVilla", "Villa"}, {"StoreHouse", "To live in"}},
        {"disco", {"GestureDisco", "Disco"}, {"StoreDance", "To dance"}},
        {"roadster", {"VehicleRoadster", "Roadster"}, {"StoreVehicle", "To drive"}},
        {"guitar", {"HoldableGuitar", "Guitar"}, {"StoreHoldable", "To take in the hand"}},
        {"survival_pack", {"StoreSurvivalPack", "For sleepless nights"},
            {"StoreSurvivalPackText", "Garden shower, balloon thrower, raincoat with hat and boots"}},
        {"founders-pass", PassName, PassText, TagId::FoundersPass},
    };
}

struct MadeCards {
    std::vector<Ref<StoreCellConfiguration>> All;

    MadeCards() {
        for (const Card& card : Cards()) {
            const auto cell = Make<StoreCellConfiguration>();
            cell->SetName(card.Offer);
            cell->_offerId = card.Offer;
            cell->_localizationTitleKey = card.Title;
            cell->_localizationDescriptionKey = card.Description;
            cell->_tag = TagListing::GetById(card.Tag);
            AddOfferPicture(*cell);
            All.push_back(cell);
        }
    }
};

}

void BuildPasses(ItemSystem::ListOfItems& list) {
    const auto pass = Make<ItemSystem::ContentPass::ContentPassItem>();
    pass->_id = 1;
    pass->_nameLocalizationKey = PassName;
    pass->_descriptionLocalizationKey = PassText;
    pass->ContentPassTag = TagListing::GetById(TagId::FoundersPass);
    list.Items.emplace_back(pass);
}

std::vector<Store::DynamicStoreService::Cell> StoreCells() {
    const auto& cards = Part<MadeCards>().All;
    return {cards.begin(), cards.end()};
}

}
