/*
 * Reads the themes from the item service once, at construction, and marks the one whose id the
 * server's settings name. ChangeCurrentTheme asks the game server for another theme and records it
 * locally after success, so that a later GetThemes marks the new one.
 */
#include "privateserver/screens/themes/PrivateServerThemeSelectionModel.h"

#include "session/connection/ConnectionController.h"
#include "session/features/PrivateServerFeature.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

using namespace Engine;
using Utils::ServiceLocator;

PrivateServerThemeSelectionModel::PrivateServerThemeSelectionModel(PrivateServerSettingsData data)
    : _items(ServiceLocator::Get<ItemSystem::ItemService>()->GetAllItemsOfType<PrivateServerThemeItem>())
    , _currentServer(std::move(data)) {}

std::vector<PrivateServerThemeSelectionCellData> PrivateServerThemeSelectionModel::GetThemes() const {
    std::vector<PrivateServerThemeSelectionCellData> themes;
    // At most the themes with the current id are marked; if no id matches, none is.
    for (const Ref<PrivateServerThemeItem>& item : _items)
        themes.push_back({item, item->Id() == _currentServer.CurrentTheme});
    return themes;
}

Task<std::optional<PrivateServerThemeSelectionModel::Response>>
PrivateServerThemeSelectionModel::ChangeCurrentTheme(Ref<PrivateServerThemeItem> current) {
    const auto connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    // Without a connection nothing is sent, and the caller sees the same result as for a failed
    // request.
    if (!connection)
        co_return std::nullopt;
    const std::optional<Response> response =
        co_await connection->PrivateServer->UpdatePrivateServerTheme(current->Id(), _currentServer.ServerId);
    // A missing response and an explicit error are merged into none, so that the caller needs a
    // single test.
    if (!response || response->status() == Gameplay::Server::Generated::PRIVATE_SERVER_SETTINGS_ERROR)
        co_return std::nullopt;
    if (response->status() == Gameplay::Server::Generated::PRIVATE_SERVER_SETTINGS_SUCCESS)
        _currentServer.CurrentTheme = current->Id();
    co_return response;
}

}
