#pragma once

#include "engine/scene/DataAsset.h"
#include "localization/LocalizationKey.h"
#include "world/activity/ActivityId.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// The texts of a job's description.
class ActivityDescriptionScreenConfig final : public Engine::DataAsset {
public:
    Server::DataStructures::ActivityId Activity{};
    Localization::LocalizationKey Title;
    Localization::LocalizationKey ActivityDescriptionTitle;
    Localization::LocalizationKey ActivityDescription;
    // {0} is the payment per minute.
    Localization::LocalizationKey PaymentRate;
    // {0} is the number of minutes that are paid.
    Localization::LocalizationKey TotalTime;
    Localization::LocalizationKey ConfirmButton;
};

}
