#pragma once

#include "world/activity/ActivityId.h"
#include "world/commands/AInteractionCommandFilter.h"
#include "world/profile/IUserProfile.h"
#include "world/tags/Tag.h"

// What commands can ask of the local player.
namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Asks which job he does.
class ActivityCommandFilter final : public AInteractionCommandFilter {
public:
    // None admits only those who do no job.
    std::optional<Server::DataStructures::ActivityId> _requiredActivity;
    bool _useRequiredActivityAsReasonParameter = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Asks whether he is near enough to anything under the click.
class PlayerDistanceCommandFilter final : public AInteractionCommandFilter {
public:
    float _maxDistance = 0;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Asks whether he holds something without any of these tags.
class HoldableItemTagCommandFilter final : public AInteractionCommandFilter {
public:
    TagSystem::TagArray _tags;
    Localization::LocalizationKey _invalidTag;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

}

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

class ProfileExtension {
public:
    ProfileExtension() = delete;

    // Throws InvalidOperationError if there is no local player.
    static bool IsLocalPlayer(const IUserProfile& profile);
};

}
