/*
 * Keeps a theme number, set first by the constructor and then by the messages that Execute
 * receives, and offers it as a current value and as a change event.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/PrivateServerSettingsMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The theme of a private server's room.
class PrivateServerSettings final : public AEntityComponentOf<Messages::PrivateServerSettingsMessage> {
public:
    explicit PrivateServerSettings(int theme)
        : _theme(theme) {}

    int Theme() const { return _theme.Value(); }

    Engine::EventPort<void(const int&)>& ThemeChanged() { return _theme.Changed(); }

    void Execute(const Messages::PrivateServerSettingsMessage& message) override {
        // ThemeId is the same number that Theme returns afterwards; it is not translated.
        _theme.SetValue(message.ThemeId);
    }

private:
    Utils::ObservableValue<int> _theme;
};

}
