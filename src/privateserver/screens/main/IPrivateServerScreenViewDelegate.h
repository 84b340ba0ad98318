#pragma once

#include "privateserver/screens/main/PrivateServerCellData.h"
#include "ui/components/ClosableView.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen::Data {

// The screen's tabs, each with a list of servers. The values are the tabs' ids.
enum class PrivateServerTab { SubscribedServerList = 0, InvitationList = 1 };

// The screen's interface for its controller.
class IPrivateServerScreenViewDelegate : public UI::IClosableView {
public:
    using Cells = std::vector<PrivateServerCellData>;
    // The cell of the player's own server, or none.
    using OwnCell = std::optional<PrivateServerCellData>;

    virtual Engine::Handle<ScreenFlow::ScreenBase> ScreenBase() = 0;

    virtual void HideSpinner() = 0;
    // Shows what has been loaded.
    virtual void Initialize(
        const OwnCell& privateServerCellData, PrivateServerTab currentTab, Cells cellConfigList) = 0;
    // Shows the section of the player's own server. It is hidden until everything is loaded, and on the tab
    // of invitations.
    virtual void ChangePrivateServerInformation(
        bool initialized, PrivateServerTab currentTab, const OwnCell& privateServerCellData) = 0;
    virtual void ChangeTab(PrivateServerTab currentTab, Cells cellConfigList) = 0;
    virtual void SetInvitesNotificationBadge(bool active) = 0;
};

}
