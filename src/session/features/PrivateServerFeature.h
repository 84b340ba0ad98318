#pragma once

#include "engine/tasks/Task.h"
#include "foundation/values/ObservableValue.h"
#include "protocol/privateServer.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "session/features/PrivateServerSettingsData.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Server {

// Manages the player's own private server, and the theme of the server that he is on.
class PrivateServerFeature final : public Gameplay::Server::EntityDispatchingFeature {
public:
    using UserId = Gameplay::Server::DataStructures::UserId;
    using PrivateServerSettingsData = Screen::EditPrivateServerPopup::PrivateServerSettingsData;

    struct CreatePrivateServerResult {
        std::string ServerId;
    };

    struct CurrentPrivateServerDetails {
        std::string ServerId;
        UserId OwnerId;
    };

    // The theme of a public server with enemies.
    static constexpr int DEFAULT_THEME_ID = 800002;
    // In seconds.
    static constexpr double CHANGE_THEME_TIMEOUT = 10;

    explicit PrivateServerFeature(Engine::Ref<Gameplay::Server::IServer> server);

    // --- The theme here ---

    // Raised when the theme of the private server has changed, and for its first theme.
    Engine::EventPort<void(const int&)>& CurrentThemeChanged() { return _currentSelectedTheme.Changed(); }

    // Raised when the room must show this theme: once for each room, even if the theme is the same, and after
    // changes.
    Engine::EventPort<void(int)>& RoomThemeChanged() { return _roomThemeChanged; }

    // Gives the room of a public server the theme with enemies. Does nothing on private servers.
    Engine::Task<> SetDefaultTheme();

    // --- Requests, without a time limit unless stated ---

    // Creates the player's private server, or renames it. If the server refuses, the error says what is wrong
    // with the name.
    Engine::Task<CreatePrivateServerResult> CreatePrivateServer(std::string serverName) const;

    // The id and owner of this private server. Public servers refuse the request.
    Engine::Task<CurrentPrivateServerDetails> GetCurrentPrivateServerDetails() const;

    // Removes a player from this server, which must be the local player's own.
    Engine::Task<Gameplay::Server::Generated::KickUserResponse> KickUserFromServer(UserId userId) const;

    // The settings of the player's own private server. None if the server refuses.
    Engine::Task<std::optional<PrivateServerSettingsData>> GetOwnPrivateServer(std::string serverId) const;

    // Changes the theme for all players on the private server. None if that fails or takes longer than
    // CHANGE_THEME_TIMEOUT.
    Engine::Task<std::optional<Gameplay::Server::Generated::PrivateServerSettingsUpdateResponse>>
    UpdatePrivateServerTheme(int themeId, std::string serverId) const;

private:
    void PrivateServerSettingsStateProcessor(
        const Gameplay::Server::Generated::PrivateServerSettingsState& state);
    void SetTheme(const Entities::EntityId& entityId, int theme);

    void OnThemeChanged(const int& theme) { _roomThemeChanged.Raise(theme); }

    Utils::ObservableValue<int> _currentSelectedTheme;
    Engine::Event<void(int)> _roomThemeChanged;
};

}
