#pragma once

#include "player/hand/screens/AFavoritesScreen.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::Screen {

// Lists the things that the player can take in his hand any number of times.
class HoldablesScreen final : public HotBar::AFavoritesScreen {
public:
    // Matching items come first in each tab, after the favourites.
    Engine::Ref<TagSystem::TagFilter> _orderFilter;

private:
    HotBar::HotBarActionType Kind() const override { return HotBar::HotBarActionType::HOLDABLE; }

    ItemSystem::ItemList Items() const override;
    void Use(const HotBar::FavoriteCellData& cell) override;
};

}
