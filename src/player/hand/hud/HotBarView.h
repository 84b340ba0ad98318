#pragma once

#include "player/hand/HotBarModelService.h"
#include "player/hand/hud/HotBarItemView.h"
#include "player/hand/LocalPlayerObserver.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// A row of buttons with the player's favourites: a click takes the thing or makes the gesture. The buttons of
// what the local player holds and does light up.
class HotBarView final : public Engine::Component {
public:
    // Whether it does more than show.
    bool _interactable = true;
    // As many as there can be favourites.
    std::vector<Engine::Handle<HotBarItemView>> _items;

    void OnStarted() override;

private:
    void OnItemClick(const HotBarActionData& data);
    void OnItemFavorited(int index);
    void OnItemUnfavorited(int index);
    void OnHeldChanged(const Player::LocalPlayerObserver::ActorRef& thing);
    void OnGestureChanged(int itemId);
    void ShowSelection() const;

    const Engine::Ref<Player::LocalPlayerObserver> _observer = Engine::Make<Player::LocalPlayerObserver>();
    Engine::Handle<HotBarModelService> _modelService;
    // Global item ids of what is in use; 0 or -1 for none.
    int _held = 0;
    int _gesture = 0;
};

}
