#pragma once

#include "world/activity/ActivityId.h"
#include "world/commands/AInteractionCommandFilter.h"
#include "world/profile/IUserProfile.h"
#include "world/tags/Tag.h"

// Conditions on the local player that decide whether a command is available.
namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Requires that the player has a certain job.
class ActivityCommandFilter final : public AInteractionCommandFilter {
public:
    // None requires that the player has no job.
    std::optional<Server::DataStructures::ActivityId> _requiredActivity;
    bool _useRequiredActivityAsReasonParameter = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Requires that the player is near enough to any of the click's targets.
class PlayerDistanceCommandFilter final : public AInteractionCommandFilter {
public:
    float _maxDistance = 0;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Requires that the player holds a thing without any of these tags.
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
