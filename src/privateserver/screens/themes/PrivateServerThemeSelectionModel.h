#pragma once

#include "engine/tasks/Disposable.h"
#include "protocol/privateServer.pb.h"
#include "protocol/Protocol.h"
#include "session/features/PrivateServerSettingsData.h"
#include "world/items/PrivateServerThemeItem.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

using EditPrivateServerPopup::PrivateServerSettingsData;
using ItemSystem::Theme::PrivateServerThemeItem;

// A theme to choose, and whether it is the server's current one.
struct PrivateServerThemeSelectionCellData {
    Engine::Ref<PrivateServerThemeItem> Theme;
    bool IsSelected = false;
};

// All themes of the catalogue, and the current theme of a private server.
class PrivateServerThemeSelectionModel final : public Engine::Counted, public Engine::IDisposable {
public:
    using Response = Gameplay::Server::Generated::PrivateServerSettingsUpdateResponse;

    explicit PrivateServerThemeSelectionModel(PrivateServerSettingsData data);

    // The themes in the catalogue's order.
    std::vector<PrivateServerThemeSelectionCellData> GetThemes() const;

    // Changes the theme for all who are on the server. None if that fails.
    Engine::Task<std::optional<Response>> ChangeCurrentTheme(Engine::Ref<PrivateServerThemeItem> current);

    void Dispose() override {}

private:
    const std::vector<Engine::Ref<PrivateServerThemeItem>> _items;
    PrivateServerSettingsData _currentServer;
};

}
