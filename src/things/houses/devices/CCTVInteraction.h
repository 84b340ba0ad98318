#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A button of a television.
class CCTVInteraction final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // Whether it offers anything. On from the start.
    bool Enabled = false;

    Engine::EventPort<void()>& ChannelChanged() { return _channelChanged; }

    // Somebody has tapped it while it offers nothing.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void OnPerformed() override { _channelChanged.Raise(); }

    Engine::Event<void()> _channelChanged;
    Engine::Event<void()> _onDisabledCommand;
};

}
