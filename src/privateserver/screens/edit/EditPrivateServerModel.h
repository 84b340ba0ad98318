#pragma once

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/edit/IEditPrivateServerViewDelegate.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The player's own server, and the operations on it. Lists of members are not cached.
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

    // Returns the name as the server has stored it.
    Engine::Task<std::string> EditServerName(std::string name);

    // Fails with StatusAlreadySetPlatformAPIError if the server already has this status.
    Engine::Task<> SetOnlineStatus(bool selected);

    bool IsOnline() const {
        return _cachedOwnedServer->Status == Service::Data::ActivityPublicationStatus::Active;
    }

    // Whether the player is on his own server.
    bool IsOnOwnedServer() const;

    // Whether the player's server is online, or he is on it already and only returns to the world.
    bool CanEnterOwnedServer() const { return IsOnOwnedServer() || IsOnline(); }

    // --- Settings ---

    // The settings as they were last loaded.
    const PrivateServerSettingsData& SettingsData() const { return _settingsData; }

    // Loads the settings and passes them to the callback, unless loading fails.
    void GetSettings(Engine::Callback<void(const PrivateServerSettingsData&)> callback);

    // --- Members ---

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
