#pragma once

#include "world/commands/AInteractionCommandFilter.h"
#include "world/entities/behaviours/EntityBehaviour.h"

// Filters that check the state of the world. Those that check the local player are in player/commands.
namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

enum class CombineMode : int { Any, All };

// Combines several filters. Without filters the status is valid.
class CompositeCommandFilter final : public AInteractionCommandFilter {
public:
    CombineMode _mode = CombineMode::Any;
    std::vector<Engine::Ref<AInteractionCommandFilter>> _filters;

    // With All: the first invalid status, if there is one. With Any: the first valid status, or else the last
    // one.
    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Valid if the entity is in one of the allowed modes; -1 stands for an entity without a mode.
class ModeCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Behaviours::EntityBehaviour> _subject;
    std::vector<int> _allowedModes;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Valid if the player can pay the price in the command's metadata.
class PriceCommandFilter final : public AInteractionCommandFilter {
public:
    Localization::LocalizationKey _cantAfford;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

}

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Entities::Clickable;

// Allows a command depending on whether an entity is attached to a vessel.
class OccupantVesselCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _subject;
    bool _allowWhenAttached = false;
    bool _allowWhenDetached = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Allows a command depending on whether a seat is occupied.
class SlotOccupancyCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _subject;
    bool _allowWhenOccupied = false;
    bool _allowWhenVacant = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

}
