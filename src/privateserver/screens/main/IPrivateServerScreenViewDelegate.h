#pragma once

#include "engine/tasks/Cancellation.h"
#include "privateserver/screens/main/PrivateServerCellData.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen::Data {

// The lists of servers; the values are the ids of their tabs.
enum class PrivateServerTab { SubscribedServerList = 0, InvitationList = 1 };

// The screen, as its controller sees it.
class IPrivateServerScreenViewDelegate {
public:
    using Cells = std::vector<PrivateServerCellData>;
    // That of the player's own server, or none.
    using OwnCell = std::optional<PrivateServerCellData>;

    virtual ~IPrivateServerScreenViewDelegate() = default;

    // The player closes the screen.
    virtual Engine::EventPort<void()>& OnClose() = 0;
    virtual Engine::Handle<ScreenFlow::ScreenBase> ScreenBase() = 0;
    // Cancelled when the screen is destroyed.
    virtual Engine::CancellationToken GetTokenOnDestroy() = 0;

    virtual void HideSpinner() = 0;
    // Shows everything, once it is loaded.
    virtual void Initialize(
        const OwnCell& privateServerCellData, PrivateServerTab currentTab, Cells cellConfigList) = 0;
    // Shows what there is about the player's own server. Not before everything is loaded, and not beside
    // invitations.
    virtual void ChangePrivateServerInformation(
        bool initialized, PrivateServerTab currentTab, const OwnCell& privateServerCellData) = 0;
    virtual void ChangeTab(PrivateServerTab currentTab, Cells cellConfigList) = 0;
    virtual void SetInvitesNotificationBadge(bool active) = 0;
};

}
