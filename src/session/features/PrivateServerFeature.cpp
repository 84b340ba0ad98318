#include "session/features/PrivateServerFeature.h"

#include "engine/tasks/Waits.h"
#include "world/entities/components/PrivateServerSettings.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Server {

using namespace Engine;
using namespace Gameplay::Server;
using Entities::Components::PrivateServerSettings;
using Entities::Messages::PrivateServerSettingsMessage;

PrivateServerFeature::PrivateServerFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    // The settings are the same in all rooms of the server.
    for (const char* key : {EventKeys::PrivateServerSettingsInitial, EventKeys::PrivateServerSettingsState,
             EventKeys::PrivateServerSettingsUpdated})
        Feature::OnRoom(key, &PrivateServerFeature::PrivateServerSettingsStateProcessor);
}

// --- The theme here ---

void PrivateServerFeature::PrivateServerSettingsStateProcessor(
    const Generated::PrivateServerSettingsState& state) {
    if (_server->GameServerType() != IServer::ServerType::PrivateServer)
        return;
    _currentSelectedTheme.SetValue(state.selectedtheme());
    SetTheme(Entities::EntityId(state.entityid()), state.selectedtheme());
}

// The theme is passed on through an entity, because entities get their messages only when the room's scene is
// ready.
void PrivateServerFeature::SetTheme(const Entities::EntityId& entityId, int theme) {
    if (!_entitySystem->TryGet(entityId)) {
        const auto settings = Make<PrivateServerSettings>(0);
        settings->ThemeChanged().Subscribe(this, &PrivateServerFeature::OnThemeChanged);
        _entitySystem->RegisterEntity(entityId, Entities::EntitySystem::Components{settings})->Initialized =
            true;
    }
    Dispatch<PrivateServerSettingsMessage>(entityId, theme);
}

Task<> PrivateServerFeature::SetDefaultTheme() {
    if (_server->GameServerType() != IServer::ServerType::Default)
        co_return;
    const std::optional<int> connection = _entitySystem->Connection();
    co_await _entitySystem->WaitUntilReady();
    // The player may be on another server by now.
    if (_entitySystem->Connection() == connection)
        SetTheme(Entities::EntityId("DefaultApocalypse"), DEFAULT_THEME_ID);
}

// --- Requests ---

Task<PrivateServerFeature::CreatePrivateServerResult> PrivateServerFeature::CreatePrivateServer(
    std::string serverName) const {
    Generated::ActivatePrivateServerRequest request;
    request.set_servername(serverName);
    const auto reply = co_await _server->SendRoomRequest<Generated::ActivatePrivateServerResponse>(
        EventKeys::ActivatePrivateServer, request);
    co_return CreatePrivateServerResult{reply.serverid()};
}

Task<PrivateServerFeature::CurrentPrivateServerDetails>
PrivateServerFeature::GetCurrentPrivateServerDetails() const {
    const auto reply = co_await _server->SendRoomRequest<Generated::GetPrivateServerDetailsResponse>(
        EventKeys::GetPrivateServerDetails, Generated::GetPrivateServerDetailsRequest());
    co_return CurrentPrivateServerDetails{reply.serverid(), UserId(reply.ownerid())};
}

Task<Generated::KickUserResponse> PrivateServerFeature::KickUserFromServer(UserId userId) const {
    Generated::KickUserRequest request;
    request.set_useridtokick(userId.ToString());
    try {
        co_return co_await _server->SendRoomRequest<Generated::KickUserResponse>(
            EventKeys::KickUser, request);
    } catch (const ResponseException<Generated::KickUserResponse>&) {
        Log::Exception(std::current_exception());
        throw;
    }
}

Task<std::optional<PrivateServerFeature::PrivateServerSettingsData>>
PrivateServerFeature::GetOwnPrivateServer(std::string serverId) const {
    using Response = Generated::GetOwnPrivateServerSettingsResponse;
    Generated::GetOwnPrivateServerSettingsRequest request;
    request.set_serverid(serverId);
    try {
        const auto reply =
            co_await _server->SendRoomRequest<Response>(EventKeys::GetOwnPrivateServerSettings, request);
        if (!reply.has_settings())
            throw FormatError("Received settings of a private server that are none");
        co_return PrivateServerSettingsData{serverId, reply.settings().selectedtheme()};
    } catch (const ResponseException<Response>&) {
        co_return std::nullopt;
    }
}

Task<std::optional<Generated::PrivateServerSettingsUpdateResponse>>
PrivateServerFeature::UpdatePrivateServerTheme(int themeId, std::string serverId) const {
    Generated::PrivateServerSettingsUpdateRequest request;
    request.set_serverid(serverId);
    request.set_selectedtheme(themeId);
    try {
        co_return co_await _server->SendRoomRequest<Generated::PrivateServerSettingsUpdateResponse>(
            EventKeys::PrivateServerSettingsUpdate, request, CancelledAfter(CHANGE_THEME_TIMEOUT));
    } catch (const std::exception&) {
        co_return std::nullopt;
    }
}

}
