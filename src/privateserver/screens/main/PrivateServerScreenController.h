#pragma once

#include "privateserver/screens/main/PrivateServerScreenModel.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

// Fills the screen of private servers and handles its controls.
class PrivateServerScreenController final : public Engine::Counted,
                                            public Data::IServerInvitationCellInteraction,
                                            public Data::IServerMemberCellInteraction,
                                            public Data::IServerOwnerCellInteraction {
public:
    using PrivateServerTab = Data::PrivateServerTab;
    using PrivateServerCellData = Data::PrivateServerCellData;

    explicit PrivateServerScreenController(Data::IPrivateServerScreenViewDelegate& viewDelegate);

    // Does nothing until everything is loaded.
    void ChangeTab(PrivateServerTab privateServerTab);
    void CreatePrivateServer();

    // --- Buttons of the cells ---

    void OnPrivateServerInvitationAccepted(const PrivateServerCellData& cell) override;
    void OnPrivateServerInvitationRejected(const PrivateServerCellData& cell) override;
    void OnDeleteServerClicked(const PrivateServerCellData& cell) override;
    void OnGoToServerClicked(const PrivateServerCellData& cell) override;
    void OnEditPrivateServerClicked(const PrivateServerCellData& cell) override;

private:
    using PrivateServerData = Service::Data::PrivateServerData;

    void Close();
    Engine::Task<> InitializeAsync();
    void ShowEverything();

    Data::IPrivateServerScreenViewDelegate::Cells CreateCellList();
    Data::IPrivateServerScreenViewDelegate::OwnCell CreateOwnCell();
    // Does nothing once the screen is destroyed.
    void ShowCurrentTab();
    // Does nothing once the screen is destroyed.
    void UpdateOwnedPrivateServerWithCache();
    void OnPrivateServerUpdated(const PrivateServerData& server);

    // --- Tasks that run to their end even if the player leaves the screen ---

    Engine::Task<> AcceptInvitationAsync(PrivateServerData server);
    Engine::Task<> AcceptInvitation(PrivateServerData server);
    Engine::Task<> RejectInvitation(PrivateServerData server);
    Engine::Task<> LeaveServer(PrivateServerData server);

    const Engine::Handle<Data::IPrivateServerScreenViewDelegate> _viewDelegate;
    const Engine::Ref<PrivateServerScreenModel> _model = Engine::Make<PrivateServerScreenModel>();
    PrivateServerTab _currentTab = PrivateServerTab::SubscribedServerList;
    bool _shownInvitationListOnce = false;
};

}
