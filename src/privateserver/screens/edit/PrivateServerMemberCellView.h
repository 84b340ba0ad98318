#pragma once

#include "privateserver/screens/edit/PrivateServerMemberCellData.h"
#include "social/friends/screen/PlayerCell.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// Shows a member of the server, or a user who is or may be invited, with a button to add or remove him.
class PrivateServerMemberCellView final : public FriendsSystem::PlayerCell,
                                          public UI::IListingItem<Data::PrivateServerMemberCellData> {
public:
    Engine::Handle<Engine::UiText> _playerHashTag;
    Engine::Handle<Tools::TweenButton> _addServerMemberButton;
    Engine::Handle<Tools::TweenButton> _removeServerMemberButton;

    void Init(const Data::PrivateServerMemberCellData& cellData) override;

    void OnCreated() override;

private:
    void Add() const;
    void Remove() const;

    std::optional<Data::PrivateServerMemberCellData> _data;
};

class EditPrivateServerMembersDynamicScrollView final
    : public UI::DynamicScrollView<PrivateServerMemberCellView, Data::PrivateServerMemberCellData> {};

}
