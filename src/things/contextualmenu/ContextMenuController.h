#pragma once

#include "engine/ui/DoubleClick.h"
#include "things/contextualmenu/ContextMenuType.h"
#include "things/contextualmenu/ContextualButton.h"
#include "ui/buttons/TweenToggle.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// The menu of actions for a house or a vehicle, which its button expands and contracts.
class ContextMenuController final : public Engine::Component {
public:
    ContextMenuType _type = ContextMenuType::House;
    Engine::Handle<ContextualButton> _button;
    Engine::Handle<Tools::TweenButton> _colorButton;
    Engine::Handle<Tools::TweenButton> _musicButton;
    Engine::Handle<TweenToggle> _lockToggle;
    Engine::Handle<Tools::TweenButton> _destroyButton;
    // None for a vehicle.
    Engine::Handle<Tools::TweenButton> _teleportButton;

    ContextMenuType Type() const { return _type; }

    // Stays true until the menu is fully contracted.
    bool IsExpanded() const { return _isExpanded; }

    // Raised with the menu's type when it begins to expand.
    Engine::EventPort<void(ContextMenuType)>& OnExpand() { return _onExpand; }

    void Expand();

    // Contracts the menu and then calls onContracted. Does nothing if the menu is not expanded.
    void Contract(Engine::Callback<void()> onContracted = {});

    void Show() { _button->Node().SetActive(true); }

    void Hide() { _button->Node().SetActive(false); }

    void OnCreated() override;

private:
    void ButtonClicked();
    void OnContracted();

    Engine::DoubleClick _doubleClick;
    bool _isExpanded = false;
    Engine::Callback<void()> _onContracted;
    Engine::Event<void(ContextMenuType)> _onExpand;
};

}
