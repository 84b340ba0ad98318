#pragma once

#include "engine/ui/Button.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

class ITabButtonDelegate {
public:
    virtual ~ITabButtonDelegate() = default;
    virtual void OnTabClicked(int id) = 0;
};

// Which tab a button stands for, and who is told of its clicks.
struct TabButtonSetupConfig {
    int Id = 0;
    Engine::Handle<ITabButtonDelegate> TabButtonDelegate;
};

// One button of a row of tabs. A TweenButton beside it shows the selection; the engine's own button only
// clicks.
class TabButton : public Engine::Component {
public:
    int Id() const { return _buttonId; }

    void SetId(int id) { _buttonId = id; }

    // Removes all other listeners to its clicks; from now on the delegate is told.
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
