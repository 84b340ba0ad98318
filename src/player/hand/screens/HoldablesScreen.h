#pragma once

#include "player/hand/screens/AFavoritesScreen.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::Screen {

// The things that the player can take in the hand again and again.
class HoldablesScreen final : public HotBar::AFavoritesScreen {
public:
    // What comes first in each tab, after the favourites.
    Engine::Ref<TagSystem::TagFilter> _orderFilter;

private:
    HotBar::HotBarActionType Kind() const override { return HotBar::HotBarActionType::HOLDABLE; }

    ItemSystem::ItemList Items() const override;
    void Use(const HotBar::FavoriteCellData& cell) override;
};

}
