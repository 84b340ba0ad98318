#pragma once

#include "engine/ui/Tween.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// The button that expands and contracts a menu.
class ContextualButton final : public Engine::Component {
public:
    // Expands the menu. Played backwards, it contracts the menu.
    Engine::Handle<Engine::Tween> _expand;
    Engine::Handle<Tools::TweenButton> _button;

    Engine::EventPort<void()>& OnClick() { return _button->OnClick(); }

    // Raised when the menu is fully contracted.
    Engine::EventPort<void()>& ContractedCompleted() { return _contracted; }

    void ExpandMenu() { _expand->Play(); }

    void ContractMenu();

    void OnCreated() override { _expand->Rewound().Subscribe(this, &ContextualButton::NotifyContracted); }

private:
    void NotifyContracted() { _contracted.Raise(); }

    Engine::Event<void()> _contracted;
};

}
