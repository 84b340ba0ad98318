#pragma once

#include "store/catalogue/DynamicStoreService.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

struct StoreCellData;

// Receives taps on offers.
class IStoreCellDelegate {
public:
    virtual ~IStoreCellDelegate() = default;
    virtual void OnCellSelected(const StoreCellData& data) = 0;
};

// An offer in a list of the store, with its card.
struct StoreCellData {
    Engine::Handle<StoreCellConfiguration> CellConfiguration;
    // The offer from the catalogue; its discount may have ended.
    Offering BaseOfferData;
    Engine::Handle<IStoreCellDelegate> Delegate;
    // The id of the offer group, which is a section of the store.
    std::string OfferGroup;

    // The offer that is valid at present, which the cell shows and sells; none if all have ended.
    Offering OfferData() const {
        if (!BaseOfferData->IsValidOfferDataRecursive())
            return nullptr;
        return {BaseOfferData, &BaseOfferData->GetFirstValidOfferOnChain()};
    }

    bool operator==(const StoreCellData&) const = default;
};

}
