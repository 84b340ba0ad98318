#include "player/hand/hud/HoldableStateListView.h"

#include "engine/core/Log.h"
#include "ui/input/InputManager.h"
#include "world/items/WeaponItem.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

using namespace Engine;
using namespace Entities::Components;
using ItemSystem::Weapon::WeaponItem;
using Utils::ServiceLocator;

void HoldableStateListView::OnStarted() {
    SetOptions();
    auto& actions = ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions().AvatarControls();
    std::size_t index = 0;
    for (InputAction* const action :
        {&actions.HoldableState1(), &actions.HoldableState2(), &actions.HoldableState3()}) {
        action->Performed().Subscribe(this, [this, index](const InputActionContext&) { OnKey(index); });
        ++index;
    }
    _observer->HeldChanged().Subscribe(this, &HoldableStateListView::OnHeldChanged);
    _observer->Begin();
}

void HoldableStateListView::OnHeldChanged(const Player::LocalPlayerObserver::ActorRef& thing) {
    if (_currentMode)
        _currentMode->ModeChanged().Remove({this, &HoldableStateListView::OnModeChanged});
    _current = thing ? thing->GetComponent<HoldableComponent>() : nullptr;
    if (_current && dynamic_cast<const WeaponItem*>(_current->Item.Get()))
        _current = nullptr;
    _currentMode = _current ? thing->GetComponent<ModeComponent>() : nullptr;
    SetOptions();
    if (!_currentMode)
        return;
    // Runs before the hand's own handler, which may take longer.
    _currentMode->ModeChanged().Add(0, {this, &HoldableStateListView::OnModeChanged});
    OnModeChanged(_currentMode->Mode()).Forget();
}

void HoldableStateListView::SetOptions() {
    _options.clear();
    if (_current) {
        for (const State& state : _current->Item->States) {
            if (state.ShouldShowInHUD)
                _options.push_back(&state);
        }
    }
    if (_options.size() > _items.size()) {
        Log::Warning(Format("Attempted to display holdable with {0} states, but there are only {1} buttons, "
                            "showing first {1} by list order.",
            _options.size(), _items.size()));
    }
    for (std::size_t i = 0; i < _items.size(); ++i) {
        const bool isShown = i < _options.size();
        _items[i]->Node().SetActive(isShown);
        if (isShown)
            _items[i]->SetThumbnail(_options[i]->Thumbnail);
    }
}

Task<> HoldableStateListView::OnModeChanged(int mode) {
    const std::vector<State>& states = _current->Item->States;
    const State* const state = mode >= 0 && mode < std::ssize(states) ? &states[mode] : nullptr;
    for (std::size_t i = 0; i < _items.size(); ++i)
        _items[i]->SetActive(i < _options.size() && _options[i] == state);
    // A state without a button resets the thing to its first state. The first state always stays.
    if (mode != 0 && std::ranges::find(_options, state) == _options.end())
        ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->SetState(nullptr);
    return CompletedTask();
}

void HoldableStateListView::OnKey(std::size_t index) {
    if (index >= std::min(_options.size(), _items.size()) || _items[index]->IsOnCooldown())
        return;
    const State& state = *_options[index];
    ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->SetState(&state);
    if (state.Cooldown > 0)
        _items[index]->OnCooldown(state.Cooldown).Forget();
}

}
