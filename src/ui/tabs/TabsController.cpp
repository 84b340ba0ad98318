#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

void TabsController::OnCreated() {
    int id = 0;
    for (const Engine::Handle<TabButton>& button : _tabButtonList)
        button->Setup({id++, *this});
}

void TabsController::OnStarted() {
    if (_initialTab)
        OnTabClicked(*_initialTab);
    _isInitialized = true;
}

void TabsController::OnEnabled() {
    // While buttons are disabled, they forget that they are selected.
    if (_currentTabId)
        ButtonOf(*_currentTabId).SelectButton();
}

void TabsController::Init(int id) {
    if (_isInitialized)
        SetTab(id);
    else
        _initialTab = id;
}

void TabsController::ChangeTabSelected(int id) {
    if (_isInitialized)
        OnTabClicked(id);
    else
        _initialTab = id;
}

void TabsController::OnTabClicked(int id) {
    SetTab(id);
    _onTabChanged.Raise(id);
}

void TabsController::UnselectAll() {
    if (!_isInitialized)
        return;
    _currentTabId = std::nullopt;
    for (const Engine::Handle<TabButton>& button : _tabButtonList)
        button->UnselectButton();
}

void TabsController::ForceSetTab(int id) {
    if (_currentTabId)
        ButtonOf(*_currentTabId).UnselectButton();
    ButtonOf(id).SelectButton();
    _currentTabId = id;
}

void TabsController::EnableTab(int index) {
    ButtonOf(index).SetEnabled(true);
}

void TabsController::DisableAllTabs() {
    for (const Engine::Handle<TabButton>& button : _tabButtonList)
        button->SetEnabled(false);
}

TabButton& TabsController::ButtonOf(int id) const {
    if (id < 0 || id >= static_cast<int>(_tabButtonList.size()))
        throw Engine::KeyNotFoundError("There is no tab " + std::to_string(id) + ".");
    return *_tabButtonList[static_cast<std::size_t>(id)];
}

void TabsController::SetTab(int id) {
    if (_currentTabId != id) {
        ForceSetTab(id);
    } else if (_allowUnselectAllTabs) {
        ButtonOf(id).UnselectButton();
        _currentTabId = std::nullopt;
    }
}

}
