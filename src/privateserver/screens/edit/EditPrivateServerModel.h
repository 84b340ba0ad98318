#pragma once

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/edit/IEditPrivateServerViewDelegate.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The player's own server, and what he can do with it. The lists of people are not kept.
class EditPrivateServerModel final : public Engine::Counted {
public:
    using PrivateServerData = Service::Data::PrivateServerData;
    using PrivateServerMemberEntry = Service::Data::PrivateServerMemberEntry;
    using UserId = Service::Data::UserId;
    using Members = std::vector<PrivateServerMemberEntry>;

    // Whether everything has been loaded.
    bool Initialized() const { return _initialized; }

    // Fails for a player without a server.
    Engine::Task<> Initialize();

    // --- The server ---

    const PrivateServerData& GetCachedOwnedServer() const { return *_cachedOwnedServer; }

    const std::string& GetServerName() const { return _cachedOwnedServer->ServerName; }

    // Gives the name as the server has it.
    Engine::Task<std::string> EditServerName(std::string name);

    // Fails with StatusAlreadySetPlatformAPIError if it is so already.
    Engine::Task<> SetOnlineStatus(bool selected);

    // Whether the player is there.
    bool IsOnOwnedServer() const;

    // --- Its settings ---

    // As they were read last.
    const PrivateServerSettingsData& SettingsData() const { return _settingsData; }

    // Reads them anew, and hands them over unless that fails.
    void GetSettings(Engine::Callback<void(const PrivateServerSettingsData&)> callback);

    // --- Its people ---

    Engine::Task<Members> GetServerMemberEntryList(EditPrivateServerTab currentTab);
    Engine::Task<> SendServerInvite(PrivateServerMemberEntry member);
    Engine::Task<> RevokeInvitation(PrivateServerMemberEntry member);
    Engine::Task<> RemovePlayerMembership(UserId userId);
    void KickPlayerIfOnServer(UserId userId);

private:
    Engine::Task<> GetSettingsAsync(Engine::Callback<void(const PrivateServerSettingsData&)> callback);

    bool _initialized = false;
    std::optional<PrivateServerData> _cachedOwnedServer;
    PrivateServerSettingsData _settingsData;
    std::optional<Service::PrivateServerService::CurrentPrivateServerDetails> _currentPrivateServerDetails;
    // Ends when the list of friends is up to date.
    Engine::Task<> _friendsRefreshed;
};

}
