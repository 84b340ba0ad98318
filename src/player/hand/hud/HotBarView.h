#pragma once

#include "player/hand/HotBarModelService.h"
#include "player/hand/hud/HotBarItemView.h"
#include "player/hand/LocalPlayerObserver.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// A row of buttons with the player's favourites: a click takes the thing or plays the gesture. The buttons of
// the held thing and the current gesture are highlighted.
class HotBarView final : public Engine::Component {
public:
    // Whether clicks use the favourites.
    bool _interactable = true;
    // The number of buttons is the capacity for favourites.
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
    // The global item ids of the held thing and the current gesture; 0 or -1 for none.
    int _held = 0;
    int _gesture = 0;
};

}
