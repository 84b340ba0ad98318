#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/AudioSourceMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The id of the sound that an entity plays, or -1 for none.
class AudioSourceComponent final : public AEntityComponentOf<Messages::AudioSourceMessage> {
public:
    explicit AudioSourceComponent(int audioId)
        : _audioId(audioId) {}

    int AudioId() const { return _audioId.Value(); }

    // Raised only when the id changes.
    Engine::EventPort<void(const int&)>& AudioChanged() { return _audioId.Changed(); }

    // Raised by every message, even if the id stays the same.
    Engine::EventPort<void(int)>& AudioUpdated() { return _audioUpdated; }

    void Execute(const Messages::AudioSourceMessage& message) override {
        _audioId.SetValue(message.AudioId);
        _audioUpdated.Raise(message.AudioId);
    }

private:
    Utils::ObservableValue<int> _audioId;
    Engine::Event<void(int)> _audioUpdated;
};

}
