#pragma once

#include "player/hand/hud/HoldableStateItemView.h"
#include "player/hand/LocalPlayerObserver.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/entities/components/ModeComponent.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

// Shows the states of the thing that the local player holds, and activates one when its key is pressed. The
// button of the active state is highlighted. Weapons are not shown here: they have controls of their own.
class HoldableStateListView final : public Engine::Component {
public:
    // The buttons for the actions HoldableState1 to HoldableState3.
    std::vector<Engine::Handle<HoldableStateItemView>> _items;

    void OnStarted() override;

private:
    using State = ItemSystem::Holdables::HoldableStateDescription;

    void OnHeldChanged(const Player::LocalPlayerObserver::ActorRef& thing);
    void SetOptions();
    Engine::Task<> OnModeChanged(int mode);
    void OnKey(std::size_t index);

    const Engine::Ref<Player::LocalPlayerObserver> _observer = Engine::Make<Player::LocalPlayerObserver>();
    // None if the held thing has no states to choose from.
    Engine::Ref<Entities::Components::HoldableComponent> _current;
    Engine::Ref<Entities::Components::ModeComponent> _currentMode;
    // The states that have a button, in the buttons' order.
    std::vector<const State*> _options;
};

}
