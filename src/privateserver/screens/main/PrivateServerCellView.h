#pragma once

#include "engine/ui/UiText.h"
#include "privateserver/screens/main/PrivateServerCellData.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

// Shows one server, with the buttons for what the player may do there.
class PrivateServerCellView final : public Engine::UiComponent,
                                    public UI::IListingItem<Data::PrivateServerCellData> {
public:
    Engine::Handle<Engine::UiText> _serverName;
    Engine::Handle<Engine::UiText> _serverOwnerNickname;
    Engine::Handle<Engine::UiText> _connectedPlayersText;
    Engine::Handle<Tools::TweenButton> _cancelButton;
    Engine::Handle<Tools::TweenButton> _okButton;
    // May be none.
    Engine::Handle<Tools::TweenButton> _editButton;
    // Shown on the main button if the cell is an invitation.
    Engine::Handle<Engine::Graphic> _acceptInviteImage;
    // Shown on the main button in all other cells.
    Engine::Handle<Engine::Graphic> _visitServerImage;
    // Visible while the player is on this server.
    Engine::Handle<Engine::SceneNode> _inServerTextParent;
    // Contains the number of players. Visible while the server is online.
    Engine::Handle<Engine::SceneNode> _ccuParent;
    // Visible while the server is offline.
    Engine::Handle<Engine::UiText> _serverOfflineText;
    Engine::Handle<Engine::Graphic> _bgImage;
    Engine::Handle<Engine::Graphic> _dropShadowImage;

    void Init(const Data::PrivateServerCellData& cellData) override;

    void OnCreated() override;

private:
    static constexpr Engine::Color32 _whiteColor{255, 255, 255};
    static constexpr Engine::Color32 _lightGrayColor{218, 218, 218};
    static constexpr Engine::Color32 _greenColor{119, 194, 43};
    static constexpr Engine::Color32 _grayColor{84, 84, 84};

    // Calls one of the cell's callbacks, if it is set.
    void Fire(Data::PrivateServerCellData::Action Data::PrivateServerCellData::* action) const;

    std::optional<Data::PrivateServerCellData> _cellData;
};

class PrivateServerDynamicScrollView final
    : public UI::DynamicScrollView<PrivateServerCellView, Data::PrivateServerCellData> {};

}
