#pragma once

#include "ui/tabs/TabButton.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

// Keeps at most one of a row of tabs selected. A tab's id is its place in the list.
class TabsController : public Engine::Component, public ITabButtonDelegate {
public:
    std::vector<Engine::Handle<TabButton>> _tabButtonList;
    // A click on the selected tab leaves none selected.
    bool _allowUnselectAllTabs = false;

    // Selects a tab without telling anyone. Before the first frame: clicks it in that frame.
    void Init(int id);

    // Clicks a tab, in the first frame at the earliest.
    void ChangeTabSelected(int id);

    void OnTabClicked(int id) override;
    void UnselectAll();

    // Selects a tab without telling anyone, also if it is selected already.
    void ForceSetTab(int id);

    void EnableTab(int index);
    void DisableAllTabs();

    // Raised at every click, also if the selection stays.
    Engine::EventPort<void(int id)>& OnTabChanged() { return _onTabChanged; }

    void OnCreated() override;
    void OnStarted() override;

private:
    TabButton& ButtonOf(int id) const;
    void SetTab(int id);

    Engine::Event<void(int)> _onTabChanged;
    std::optional<int> _currentTabId;
    std::optional<int> _initialTab;
    bool _isInitialized = false;
};

}
