#pragma once

#include "engine/core/Event.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/GestureMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The gesture that an avatar makes, or -1 for none. Every message raises the event, even for the same gesture
// again.
class GestureComponent final : public AEntityComponentOf<Messages::GestureMessage> {
public:
    int CurrentGesture() const { return _currentGesture; }

    Engine::EventPort<void(int)>& OnGestureChanged() { return _onGestureChanged; }

    void Execute(const Messages::GestureMessage& message) override {
        _currentGesture = message.GestureId;
        _onGestureChanged.Raise(_currentGesture);
    }

private:
    int _currentGesture = 0;
    Engine::Event<void(int)> _onGestureChanged;
};

}
