#pragma once

#include "engine/ui/Tween.h"
#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

// Base of the cells in lists of other players. Shows whether the player is online.
class PlayerCell : public Engine::UiComponent {
public:
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _connectionStatus;
    Localization::LocalizationKey _onlineLabel;
    Localization::LocalizationKey _offlineLabel;
    // Plays while the player is online.
    Engine::Handle<Engine::Tween> _onlineStateAnimation;
    // Visible while the player has not answered a request or an invitation.
    Engine::Handle<Engine::SceneNode> _waitingForAnswer;

protected:
    void ShowConnection(bool isOnline) const {
        _connectionStatus->SetText((isOnline ? _onlineLabel : _offlineLabel).Localize());
        if (isOnline)
            _onlineStateAnimation->Play();
        else
            _onlineStateAnimation->Rewind();
    }
};

}
