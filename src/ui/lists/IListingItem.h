#pragma once

namespace Quenlow::Zimbary::Gameplay::UI {

// What the cells of the scroll views implement.
template <class TData>
class IListingItem {
public:
    virtual ~IListingItem() = default;

    // Shows this item from now on. A cell is used again for others.
    virtual void Init(const TData& item) = 0;
};

}
