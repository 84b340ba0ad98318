#pragma once

#include "ui/tabs/TabButton.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

// Keeps at most one of a row of tabs selected. A tab's id is its index in the list.
class TabsController : public Engine::Component, public ITabButtonDelegate {
public:
    std::vector<Engine::Handle<TabButton>> _tabButtonList;
    // Whether a click on the selected tab unselects it.
    bool _allowUnselectAllTabs = false;

    // Selects a tab without raising OnTabChanged. Before OnStarted, the same as ChangeTabSelected.
    void Init(int id);

    // Selects a tab as a click does, but not before OnStarted.
    void ChangeTabSelected(int id);

    void OnTabClicked(int id) override;
    void UnselectAll();

    // Selects a tab without raising OnTabChanged. If it is selected already, it stays selected.
    void ForceSetTab(int id);

    void EnableTab(int index);
    void DisableAllTabs();

    // Raised by every click, even if the selection stays the same.
    Engine::EventPort<void(int id)>& OnTabChanged() { return _onTabChanged; }

    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;

private:
    TabButton& ButtonOf(int id) const;
    void SetTab(int id);

    Engine::Event<void(int)> _onTabChanged;
    std::optional<int> _currentTabId;
    std::optional<int> _initialTab;
    bool _isInitialized = false;
};

}
