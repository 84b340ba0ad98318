#pragma once

namespace Quenlow::Zimbary::Gameplay::UI {

// The interface of the cells in scroll views.
template <class TData>
class IListingItem {
public:
    virtual ~IListingItem() = default;

    // Shows the item. Called again when the cell is reused for another one.
    virtual void Init(const TData& item) = 0;
};

}
