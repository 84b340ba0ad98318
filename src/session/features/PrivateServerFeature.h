#pragma once

#include "engine/tasks/Task.h"
#include "foundation/values/ObservableValue.h"
#include "protocol/privateServer.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "session/features/PrivateServerSettingsData.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Server {

// The player's own private server, and the theme of the one where he is.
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

    // The theme of a public server where enemies walk.
    static constexpr int DEFAULT_THEME_ID = 800002;
    // In seconds.
    static constexpr double CHANGE_THEME_TIMEOUT = 10;

    explicit PrivateServerFeature(Engine::Ref<Gameplay::Server::IServer> server);

    // --- The theme here ---

    // The private server has another theme than before. The first one counts, too.
    Engine::EventPort<void(const int&)>& CurrentThemeChanged() { return _currentSelectedTheme.Changed(); }

    // The room is to be dressed in this theme. It comes again with each room, also if it is the same.
    Engine::EventPort<void(int)>& RoomThemeChanged() { return _roomThemeChanged; }

    // Dresses a public server's room as if enemies walked there. Does nothing elsewhere.
    Engine::Task<> SetDefaultTheme();

    // --- Requests ---
    // None of them has a time limit, unless it is said.

    // Makes the player's server, or renames it. A refusal tells what is wrong with the name.
    Engine::Task<CreatePrivateServerResult> CreatePrivateServer(std::string serverName) const;

    // Which private server this is. Any other refuses.
    Engine::Task<CurrentPrivateServerDetails> GetCurrentPrivateServerDetails() const;

    // Sends somebody away from this server, which must be the player's own.
    Engine::Task<Gameplay::Server::Generated::KickUserResponse> KickUserFromServer(UserId userId) const;

    // None if the server refuses.
    Engine::Task<std::optional<PrivateServerSettingsData>> GetOwnPrivateServer(std::string serverId) const;

    // Changes the theme for all who are there. None if that fails, or takes longer than its time limit.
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
