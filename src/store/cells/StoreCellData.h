#pragma once

#include "store/catalogue/DynamicStoreService.h"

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
    Engine::Handle<StoreCellConfiguration> CellConfiguration;
    // As the catalogue has it: a discount may have ended.
    Offering BaseOfferData;
    Engine::Handle<IStoreCellDelegate> Delegate;
    // The id of the catalogue's group, which is a section of the store.
    std::string OfferGroup;

    // The offer that counts now: what the cell shows and sells. None once all have ended.
    Offering OfferData() const {
        if (!BaseOfferData->IsValidOfferDataRecursive())
            return nullptr;
        return {BaseOfferData, &BaseOfferData->GetFirstValidOfferOnChain()};
    }

    bool operator==(const StoreCellData&) const = default;
};

}
