#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/ActivityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The job that an avatar does.
class ActivityComponent final : public AEntityComponentOf<Messages::ActivityMessage> {
public:
    const ActivitySystem::CurrentActivity& Current() const { return _current.Value(); }

    Engine::EventPort<void(const ActivitySystem::CurrentActivity&)>& CurrentChanged() {
        return _current.Changed();
    }

    void Execute(const Messages::ActivityMessage& message) override {
        using namespace ActivitySystem;
        if (!message.Id)
            _current.SetValue({});
        else if (const auto& details = message.Details)
            _current.SetValue(DetailedActivity{
                {*message.Id}, *details, details->StartTimestamp, details->ExpectedEndTimestamp});
        else
            _current.SetValue(Activity{*message.Id});
    }

private:
    Utils::ObservableValue<ActivitySystem::CurrentActivity> _current;
};

}
