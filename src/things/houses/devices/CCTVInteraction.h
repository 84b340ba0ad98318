#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A button that changes the channel of a television.
class CCTVInteraction final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // Whether players can use the button. Set by OnStarted.
    bool Enabled = false;

    Engine::EventPort<void()>& ChannelChanged() { return _channelChanged; }

    // Raised when the disabled button is asked for its command.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void OnPerformed() override { _channelChanged.Raise(); }

    Engine::Event<void()> _channelChanged;
    Engine::Event<void()> _onDisabledCommand;
};

}
