#pragma once

#include "player/hand/LocalPlayerObserver.h"
#include "player/hand/screens/AFavoritesScreen.h"

namespace Quenlow::Zimbary::Gameplay::Gestures::Screen {

// Lists the gestures. The local player's current gesture is selected; a click on it stops the gesture.
class GestureScreenView final : public HotBar::AFavoritesScreen {
public:
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

private:
    HotBar::HotBarActionType Kind() const override { return HotBar::HotBarActionType::GESTURE; }

    ItemSystem::ItemList Items() const override;
    void Use(const HotBar::FavoriteCellData& cell) override;
    void OnGestureChanged(int itemId);

    // None while the screen is hidden.
    Engine::Ref<Player::LocalPlayerObserver> _observer;
};

}
