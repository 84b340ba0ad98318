#pragma once

#include "foundation/callbacks/PriorityAsyncEvent.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/ModeMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The mode of a thing, for example whether a door is open. ModeChanged calls its subscribers for every
// message, in order of priority. They may take time; the entity's next messages do not wait for them.
class ModeComponent final : public AEntityComponentOf<Messages::ModeMessage> {
public:
    int Mode() const { return _mode; }

    // The mode before the latest message; -1 before the first one.
    int PreviousMode() const { return _previousMode; }

    Utils::IPriorityAsyncCallback<int>& ModeChanged() { return _modeChanged; }

    void Execute(const Messages::ModeMessage& message) override {
        _previousMode = std::exchange(_mode, message.State);
        _modeChanged.Invoke(_mode).Forget();
    }

private:
    int _mode = 0;
    int _previousMode = -1;
    Utils::PriorityAsyncEvent<int> _modeChanged;
};

}
