#pragma once

#include "engine/graphics/Texture.h"
#include "engine/tasks/Cancellation.h"
#include "privateserver/screens/edit/PrivateServerMemberCellData.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The lists of people; the values are the ids of their tabs.
enum class EditPrivateServerTab {
    CurrentMembersList = 0,
    PendingInvitesList = 1,
    SearchPlayersList = 2,
    FindFriendsList = 3
};

// The popup, as its controller sees it.
class IEditPrivateServerViewDelegate {
public:
    using Cells = std::vector<Data::PrivateServerMemberCellData>;

    virtual ~IEditPrivateServerViewDelegate() = default;

    // The player closes the popup.
    virtual Engine::EventPort<void()>& OnClose() = 0;
    // Cancelled when the popup is destroyed.
    virtual Engine::CancellationToken GetTokenOnDestroy() = 0;
    virtual Engine::Handle<ScreenFlow::PopupBase> PopupBase() = 0;
    // With the server's name.
    virtual Onboarding::InputFieldWithError& EditTextInputFieldModule() = 0;

    // Shows everything, once it is loaded. From then on the popup can be used.
    virtual void Initialize(EditPrivateServerTab currentTab, Cells cells, bool isOnline) = 0;
    virtual void UpdateTabView(EditPrivateServerTab current, Cells cells) = 0;
    virtual void ShowListSpinner() = 0;
    virtual void HideListSpinner() = 0;
    // From then on the theme can be changed.
    virtual void SetThemeInfo(std::vector<Engine::Ref<Engine::Texture>> thumbs, std::string themeName) = 0;
    // Without telling anyone.
    virtual void SetOnlineToggle(bool selected) = 0;
};

}
