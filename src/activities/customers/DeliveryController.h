#pragma once

#include "activities/customers/BartenderDropSpot.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Delivery {

// Counts the items that the local player serves, if some player wishes for them.
class DeliveryController final : public Engine::Component {
public:
    // The task's key in the report of the job.
    std::string _taskKey;
    std::vector<Engine::Handle<BartenderActivity::BartenderDropSpot>> _dropSpots;

    void OnStarted() override;

private:
    static bool IsItemBeingWished(int itemId);
    void ValidateDeliveryToWishes(int itemId) const;
};

}
