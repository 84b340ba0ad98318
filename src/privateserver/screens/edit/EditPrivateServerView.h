/*
 * Declares the popup's widgets and the calls by which a controller changes them. Short overrides
 * pass directly to one widget, while those that touch several widgets are defined in the source
 * file. Events take the opposite way, through the private handlers to _controller. The view owns a
 * reference to the controller, and the controller gets the view when it is made.
 */
#pragma once

#include "privateserver/screens/edit/EditPrivateServerController.h"
#include "privateserver/screens/edit/PrivateServerMemberCellView.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/components/ClosableView.h"
#include "ui/components/MultiImageViewer.h"
#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The popup in which the player manages his own server.
class EditPrivateServerView final
    : public UI::ClosableView<ScreenFlow::PopupBase, IEditPrivateServerViewDelegate> {
public:
    // The handles are used without a null check. OnCreated already needs the three buttons, the
    // text field, the toggle and the tabs controller.
    Engine::Handle<Tools::TweenButton> _editServerNameButton;
    Engine::Handle<Tools::TweenButton> _enterServerButton;
    Engine::Handle<Tools::TweenButton> _changeThemeButton;
    Engine::Handle<Onboarding::InputFieldWithError> _editTextInputFieldModule;
    // Its object must also have a TweenButton, because SetControlsInteractable enables and
    // disables the toggle through that component.
    Engine::Handle<UI::TweenToggle> _onlineToggle;
    Engine::Handle<UI::MultiImageViewer> _themeThumb;
    Engine::Handle<Engine::UiText> _themeName;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<EditPrivateServerMembersDynamicScrollView> _privateServerDynamicScrollView;
    // UpdateTabView leaves the spinner alone, so a new list does not hide it; HideListSpinner has
    // to be called.
    Engine::Handle<Engine::SceneNode> _listSpinnerParent;
    // Each is visible on its own tab only.
    Engine::Handle<Engine::SceneNode> _searchPlayers;
    Engine::Handle<Engine::SceneNode> _searchFriends;
    Engine::Handle<Engine::UiText> _tabTitle;
    Engine::Handle<Engine::UiText> _emptyText;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    // Has nothing to wait for or to undo. The controller is kept until the next Show replaces it
    // or the view goes away.
    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

    // --- For its controller ---

    Engine::Handle<ScreenFlow::PopupBase> PopupBase() override { return this; }

    Onboarding::InputFieldWithError& EditTextInputFieldModule() override {
        return *_editTextInputFieldModule;
    }

    void Initialize(EditPrivateServerTab currentTab, Cells cells, bool isOnline) override;

    // Initialize does not enable this button. It stays disabled from OnCreated until this is
    // called with true.
    void SetCanEnter(bool canEnter) override { _enterServerButton->SetInteractable(canEnter); }

    void UpdateTabView(EditPrivateServerTab current, Cells cells) override;

    // The enum value is the tab's index, so FindFriendsList selects tab 3.
    void SelectTab(EditPrivateServerTab tab) override { _tabsController->ForceSetTab(static_cast<int>(tab)); }

    void ShowListSpinner() override { _listSpinnerParent->SetActive(true); }

    void HideListSpinner() override { _listSpinnerParent->SetActive(false); }

    void SetThemeInfo(std::vector<Engine::Ref<Engine::Texture>> thumbs, std::string themeName) override;

    // An event raised here would run OnOnlineSelected and send the value back to the controller as
    // if the player had chosen it.
    void SetOnlineToggle(bool selected) override { _onlineToggle->SetToggle(selected, true); }

private:
    void OnTabChanged(int index);
    void OnOnlineSelected(const bool& selected);
    // Applies to the controls that only need the server to be loaded.
    void SetControlsInteractable(bool areInteractable) const;

    // Null until Show has run, and the event handlers use it without a check.
    Engine::Ref<EditPrivateServerController> _controller;
};

}
