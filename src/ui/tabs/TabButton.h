#pragma once

#include "engine/ui/Button.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

class ITabButtonDelegate {
public:
    virtual ~ITabButtonDelegate() = default;
    virtual void OnTabClicked(int id) = 0;
};

// The id of a button's tab, and the delegate that is notified of its clicks.
struct TabButtonSetupConfig {
    int Id = 0;
    Engine::Handle<ITabButtonDelegate> TabButtonDelegate;
};

// One button of a row of tabs. It uses the TweenButton on the same object, which also shows the selection, or
// else the plain Button there.
class TabButton : public Engine::Component {
public:
    int Id() const { return _buttonId; }

    void SetId(int id) { _buttonId = id; }

    // Sets the id, and makes the delegate the only subscriber of the button's clicks.
    void Setup(const TabButtonSetupConfig& setupConfig);

    void SelectButton() { ShowSelected(true); }

    void UnselectButton() { ShowSelected(false); }

    void SetEnabled(bool interactable);

    Engine::EventPort<void(int id)>& OnTabButtonClick() { return _onTabButtonClick; }

    void OnCreated() override { Initialize(); }

private:
    void Initialize();
    void ShowSelected(bool isSelected);

    void OnClick() { _onTabButtonClick.Raise(_buttonId); }

    int _buttonId = 0;
    Engine::Event<void(int)> _onTabButtonClick;
    Engine::Handle<Tools::TweenButton> _button;
    bool _isInitialized = false;
};

}
