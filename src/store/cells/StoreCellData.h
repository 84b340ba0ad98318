#pragma once

#include "store/cells/StoreCellConfiguration.h"
#include "world/offers/OfferData.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

struct StoreCellData;

// Who is told that an offer was tapped.
class IStoreCellDelegate {
public:
    virtual ~IStoreCellDelegate() = default;
    virtual void OnCellSelected(const StoreCellData& data) = 0;
};

// An offer in a list of the store.
struct StoreCellData {
    Engine::Ref<StoreCellConfiguration> CellConfiguration;
    // As the catalogue has it: a discount may have ended.
    Gameplay::Store::OfferData BaseOfferData;
    Engine::Handle<IStoreCellDelegate> Delegate;
    // The id of the catalogue's group, which is a section of the store.
    std::string OfferGroup;

    // The offer that counts now: what the cell shows and sells. None once all have ended.
    std::optional<Gameplay::Store::OfferData> OfferData() const {
        if (!BaseOfferData.IsValidOfferDataRecursive())
            return std::nullopt;
        return BaseOfferData.GetFirstValidOfferOnChain();
    }

    bool operator==(const StoreCellData&) const = default;
};

}
