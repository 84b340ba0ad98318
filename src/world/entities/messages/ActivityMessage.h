/*
 * Carries an optional activity id and optional details to the ActivityComponent of an avatar; both
 * are fixed once the message is built.
 */
#pragma once

#include "world/activity/Activity.h"
#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// An avatar has begun a job, or ended its job.
class ActivityMessage final : public AEntityMessage {
public:
    struct ActivityDetails : ActivitySystem::IActivityDescription {
        std::int32_t StartTimestamp = 0;
        std::int32_t ExpectedEndTimestamp = 0;
    };

    // The details default to none, so the end of a job can be reported with just the subject and
    // an empty id.
    ActivityMessage(EntityId subject, std::optional<ActivitySystem::ActivityId> id,
        std::optional<ActivityDetails> details = {})
        : AEntityMessage(std::move(subject))
        , Id(id)
        , Details(std::move(details)) {}

    ComponentType GetComponentType() const override;

    const std::optional<ActivitySystem::ActivityId> Id;
    const std::optional<ActivityDetails> Details;
};

}
