#pragma once

#include "activities/customers/BartenderDropSpot.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Delivery {

// Counts what the local player serves: things that somebody has wished for.
class DeliveryController final : public Engine::Component {
public:
    // What it is called in the report of the job.
    std::string _taskKey;
    std::vector<Engine::Handle<BartenderActivity::BartenderDropSpot>> _dropSpots;

    void OnStarted() override;

private:
    static bool IsItemBeingWished(int itemId);
    void ValidateDeliveryToWishes(int itemId) const;
};

}
