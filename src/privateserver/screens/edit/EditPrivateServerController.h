#pragma once

#include "privateserver/screens/edit/EditPrivateServerModel.h"
#include "privateserver/screens/EditPrivateServerViewData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// Lets the owner of a server change its name, theme, online status and members.
class EditPrivateServerController final : public Engine::Counted,
                                          public Data::IPrivateServerMemberCellDelegate {
public:
    using EditPrivateServerTab = EditPrivateServerPopup::EditPrivateServerTab;
    using PrivateServerMemberEntry = Service::Data::PrivateServerMemberEntry;

    // The key of the popup in which a theme is chosen.
    static constexpr const char* THEME_SCREEN = "ThemeSelection";

    EditPrivateServerController(
        IEditPrivateServerViewDelegate& viewDelegate, Data::EditPrivateServerViewData popupData);

    // --- The server ---

    // Lets the player edit the name.
    void EnableInputFieldModule();
    void EnterOwnedServer();
    void EnterThemeSelection();
    void ChangeOnlineStatus(bool selected);

    // --- Members ---

    // Does nothing until everything is loaded, or if the tab is already shown.
    void ChangeTab(EditPrivateServerTab tab);

    void SendServerMemberInvitation(const PrivateServerMemberEntry& member) override;
    void RevokeServerMemberInvitation(const PrivateServerMemberEntry& member) override;
    void RemoveServerMember(const PrivateServerMemberEntry& member) override;

private:
    using Cells = IEditPrivateServerViewDelegate::Cells;

    void Close();
    // Loads everything. Closes the popup if that fails.
    Engine::Task<> InitAsync();
    Engine::Task<> Load();

    void SettingsCallback(const PrivateServerSettingsData& settings);
    void OnCloseThemeScreen();

    void OnEndNameEdit(const std::string&);
    Engine::Task<> UpdateNameAsync(std::string name);
    // Passes the changed server to the popup's OnPrivateServerUpdated callback, and updates the button for
    // entering.
    void OnServerUpdated();
    Engine::Task<> ChangeOnlineStatusAsync(bool selected);

    Engine::Task<> ChangeTabAsync(EditPrivateServerTab tab);
    // Requests the tab's list and shows it, unless another tab has been chosen by then.
    Engine::Task<> ShowList(EditPrivateServerTab tab);
    Cells CreateCellList(const EditPrivateServerModel::Members& members);

    // Runs the change and shows the updated list. Returns whether the change succeeded; if not, a toast says
    // why.
    Engine::Task<bool> ChangeMembers(std::function<Engine::Task<>()> change);
    Engine::Task<> ChangeAndShow(std::function<Engine::Task<>()> change);
    Engine::Task<> InviteAsync(PrivateServerMemberEntry member);
    Engine::Task<> RemoveAsync(PrivateServerMemberEntry member);

    const Engine::Handle<IEditPrivateServerViewDelegate> _viewDelegate;
    const Data::EditPrivateServerViewData _editPrivateServerPopupData;
    const Engine::Ref<EditPrivateServerModel> _model = Engine::Make<EditPrivateServerModel>();
    EditPrivateServerTab _currentTab = EditPrivateServerTab::CurrentMembersList;
    // The tab whose list is shown. Another one while the current tab's list is loading.
    EditPrivateServerTab _shownTab = _currentTab;
};

}
