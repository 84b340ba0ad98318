/*
 * Connects the widgets of the screen with its controller, which reaches them through the
 * overridden delegate methods. The widget handles are public and used without a test, so those
 * that OnCreated touches must be set before it runs. Show creates the controller, and from then on
 * tab changes are passed to it.
 */
#pragma once

#include "privateserver/screens/main/PrivateServerCellView.h"
#include "privateserver/screens/main/PrivateServerScreenController.h"
#include "ui/components/ClosableView.h"
#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

// The screen of private servers: the player's own one, those that he has joined, and those that invite him.
class PrivateServerScreenView final
    : public UI::ClosableView<ScreenFlow::ScreenBase, Data::IPrivateServerScreenViewDelegate> {
public:
    Engine::Handle<Engine::SceneNode> _loadingSpinner;
    Engine::Handle<PrivateServerDynamicScrollView> _privateServerDynamicScrollView;
    Engine::Handle<Engine::UiText> _joinServerSubtitle;
    Engine::Handle<Engine::UiText> _emptyListText;
    // Visible for a player without a server of his own.
    Engine::Handle<Engine::SceneNode> _createServerParent;
    // Visible for a player who has a server.
    Engine::Handle<Engine::SceneNode> _editServerParent;
    // Visible on the tab of joined servers once the data is loaded, with or without an own server.
    Engine::Handle<Engine::SceneNode> _ownedServerTextParent;
    Engine::Handle<PrivateServerCellView> _ownServerView;
    Engine::Handle<Tools::TweenButton> _createServerButton;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    // Switched by SetInvitesNotificationBadge alone; changing the tab leaves it as it is.
    Engine::Handle<Engine::SceneNode> _inviteNotificationBadgeParent;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    // An empty routine, as there is nothing to wait for when hiding.
    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

    // --- For its controller ---

    Engine::Handle<ScreenFlow::ScreenBase> ScreenBase() override { return this; }

    void HideSpinner() override { _loadingSpinner->SetActive(false); }

    void Initialize(
        const OwnCell& privateServerCellData, PrivateServerTab currentTab, Cells cellConfigList) override;
    // An empty privateServerCellData means that the player has no server. Initialize calls this
    // too, after it has filled the list.
    void ChangePrivateServerInformation(
        bool initialized, PrivateServerTab currentTab, const OwnCell& privateServerCellData) override;
    // Replaces the list, its subtitle and the empty text together, so that they fit the same tab.
    void ChangeTab(PrivateServerTab currentTab, Cells cellConfigList) override;

    void SetInvitesNotificationBadge(bool active) override {
        _inviteNotificationBadgeParent->SetActive(active);
    }

private:
    void OnTabChanged(int index);

    // Null until Show runs, which is why OnTabChanged tests it. Each Show puts a new controller
    // here.
    Engine::Ref<PrivateServerScreenController> _controller;
};

}
