#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A button that changes the channel of a television.
class CCTVInteraction final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // Whether players can use the button. Set by OnStarted.
    bool Enabled = false;

    Engine::EventPort<void()>& ChannelChanged() { return _channelChanged; }

    // Raised when a player taps the disabled button.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    void OnStarted() override;

private:
    void OnPerformed() override { (Enabled ? _channelChanged : _onDisabledCommand).Raise(); }

    Engine::Event<void()> _channelChanged;
    Engine::Event<void()> _onDisabledCommand;
};

}
