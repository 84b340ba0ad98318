#pragma once

#include "social/friends/screen/FriendCellView.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Asks the player to confirm an action on a friend, whom it shows. It must be shown with its Args. The
// callback has to close it.
class FriendActionPopup final : public ScreenFlow::PopupBase {
public:
    struct Args {
        Engine::Ref<FriendsSystem::IFriendshipEntry> Friendship;
        bool IsOnSameServer = false;
        // Called with the first answer only.
        Engine::Callback<void(const Engine::Ref<FriendsSystem::IFriendshipEntry>&, bool isConfirmed)>
            Callback;
    };

    Engine::Handle<FriendsSystem::FriendCellView> _friendCell;
    Engine::Handle<Tools::TweenButton> _confirmButton;
    Engine::Handle<Tools::TweenButton> _cancelButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override {
        _args = args.As<Args>();
        _friendCell->Init({_args.Friendship, _args.IsOnSameServer});
        return {};
    }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override {
        _confirmButton->OnClick().Subscribe(this, [this] { Answer(true); });
        _cancelButton->OnClick().Subscribe(this, [this] { Answer(false); });
    }

private:
    void Answer(bool isConfirmed) {
        if (const auto callback = std::exchange(_args.Callback, {}))
            callback(_args.Friendship, isConfirmed);
    }

    Args _args;
};

}
