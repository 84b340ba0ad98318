#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/AudioSourceMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// What an entity plays, or -1 for nothing.
class AudioSourceComponent final : public AEntityComponentOf<Messages::AudioSourceMessage> {
public:
    explicit AudioSourceComponent(int audioId)
        : _audioId(audioId) {}

    int AudioId() const { return _audioId.Value(); }

    // Raised by another sound only.
    Engine::EventPort<void(const int&)>& AudioChanged() { return _audioId.Changed(); }

    // Raised by every message, also for the same sound again.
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
