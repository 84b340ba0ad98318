#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A button of a television.
class CCTVInteraction final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _channelCommand;

    // Whether it offers anything. On from the start.
    bool Enabled = false;

    Engine::EventPort<void()>& ChannelChanged() { return _channelChanged; }

    // Somebody has tapped it while it offers nothing.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void Press() { _channelChanged.Raise(); }

    Engine::Event<void()> _channelChanged;
    Engine::Event<void()> _onDisabledCommand;
};

}
