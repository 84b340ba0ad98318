#pragma once

#include "things/contextualmenu/ContextMenuType.h"
#include "things/contextualmenu/ContextualButton.h"
#include "ui/buttons/TweenToggle.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// One menu: a button with the things that the player can do behind it.
class ContextMenuController final : public Engine::Component {
public:
    ContextMenuType _type = ContextMenuType::House;
    Engine::Handle<ContextualButton> _button;
    Engine::Handle<Tools::TweenButton> _colorButton;
    Engine::Handle<Tools::TweenButton> _musicButton;
    Engine::Handle<TweenToggle> _lockToggle;
    Engine::Handle<Tools::TweenButton> _destroyButton;
    // Only a house has one.
    Engine::Handle<Tools::TweenButton> _teleportButton;

    ContextMenuType Type() const { return _type; }

    // Until it is folded in.
    bool IsExpanded() const { return _isExpanded; }

    // Tells which menu folds out.
    Engine::EventPort<void(ContextMenuType)>& OnExpand() { return _onExpand; }

    void Expand();

    // Folds it in, if it is out, and then calls this.
    void Contract(Engine::Callback<void()> onContracted = {});

    void Show() { _button->Node().SetActive(true); }

    void Hide() { _button->Node().SetActive(false); }

    void OnCreated() override;

private:
    void ButtonClicked();
    void OnContracted();

    bool _isExpanded = false;
    Engine::Callback<void()> _onContracted;
    Engine::Event<void(ContextMenuType)> _onExpand;
};

}
