#pragma once

#include "engine/ui/Tween.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// The button of a menu, which folds the menu out and in.
class ContextualButton final : public Engine::Component {
public:
    // Folds the menu out, and backwards in again.
    Engine::Handle<Engine::Tween> _expand;
    Engine::Handle<Tools::TweenButton> _button;

    Engine::EventPort<void()>& OnClick() { return _button->OnClick(); }

    // The menu is folded in.
    Engine::EventPort<void()>& ContractedCompleted() { return _contracted; }

    void ExpandMenu() { _expand->Play(); }

    void ContractMenu();

    void OnCreated() override { _expand->Rewound().Subscribe(this, &ContextualButton::TellContracted); }

private:
    void TellContracted() { _contracted.Raise(); }

    Engine::Event<void()> _contracted;
};

}
