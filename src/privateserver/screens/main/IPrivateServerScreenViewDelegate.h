#pragma once

#include "engine/tasks/Cancellation.h"
#include "privateserver/screens/main/PrivateServerCellData.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen::Data {

// The screen's tabs, each with a list of servers. The values are the tabs' ids.
enum class PrivateServerTab { SubscribedServerList = 0, InvitationList = 1 };

// The screen's interface for its controller.
class IPrivateServerScreenViewDelegate {
public:
    using Cells = std::vector<PrivateServerCellData>;
    // The cell of the player's own server, or none.
    using OwnCell = std::optional<PrivateServerCellData>;

    virtual ~IPrivateServerScreenViewDelegate() = default;

    // Raised when the player closes the screen.
    virtual Engine::EventPort<void()>& OnClose() = 0;
    virtual Engine::Handle<ScreenFlow::ScreenBase> ScreenBase() = 0;
    // Cancelled when the screen is destroyed.
    virtual Engine::CancellationToken GetTokenOnDestroy() = 0;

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
