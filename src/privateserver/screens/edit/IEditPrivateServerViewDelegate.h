#pragma once

#include "engine/graphics/Texture.h"
#include "privateserver/screens/edit/PrivateServerMemberCellData.h"
#include "ui/components/ClosableView.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The popup's tabs, each with a list of users. The values are the tabs' ids.
enum class EditPrivateServerTab {
    CurrentMembersList = 0,
    PendingInvitesList = 1,
    SearchPlayersList = 2,
    FindFriendsList = 3
};

// The popup's interface for its controller.
class IEditPrivateServerViewDelegate : public UI::IClosableView {
public:
    using Cells = std::vector<Data::PrivateServerMemberCellData>;

    virtual Engine::Handle<ScreenFlow::PopupBase> PopupBase() = 0;
    // The input field for the server's name.
    virtual Onboarding::InputFieldWithError& EditTextInputFieldModule() = 0;

    // Shows what has been loaded, and enables the controls for it.
    virtual void Initialize(EditPrivateServerTab currentTab, Cells cells, bool isOnline) = 0;
    // Enables or disables the button that leads to the server.
    virtual void SetCanEnter(bool canEnter) = 0;
    virtual void UpdateTabView(EditPrivateServerTab current, Cells cells) = 0;
    // Marks a tab as selected.
    virtual void SelectTab(EditPrivateServerTab tab) = 0;
    virtual void ShowListSpinner() = 0;
    virtual void HideListSpinner() = 0;
    // Shows the theme, and enables the button that changes it.
    virtual void SetThemeInfo(std::vector<Engine::Ref<Engine::Texture>> thumbs, std::string themeName) = 0;
    // Sets the toggle without raising its event.
    virtual void SetOnlineToggle(bool selected) = 0;
};

}
