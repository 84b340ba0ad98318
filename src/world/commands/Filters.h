#pragma once

#include "world/commands/AInteractionCommandFilter.h"
#include "world/entities/behaviours/EntityBehaviour.h"

// What commands can ask of the world. Filters that ask the local player stand with the players.
namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

enum class CombineMode : int { Any, All };

// Several filters in one. Without any it is valid.
class CompositeCommandFilter final : public AInteractionCommandFilter {
public:
    CombineMode _mode = CombineMode::Any;
    std::vector<Engine::Ref<AInteractionCommandFilter>> _filters;

    // The first invalid status of all, or if none is valid the last one of any.
    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Asks for the mode of an entity; -1 stands for one without a mode.
class ModeCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Behaviours::EntityBehaviour> _subject;
    std::vector<int> _allowedModes;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Asks whether the player can pay the price in the command's metadata.
class PriceCommandFilter final : public AInteractionCommandFilter {
public:
    Localization::LocalizationKey _cantAfford;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

}

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Entities::Clickable;

// Asks whether an entity has its place in a vessel.
class OccupantVesselCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _subject;
    bool _allowWhenAttached = false;
    bool _allowWhenDetached = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

// Asks whether a seat is taken.
class SlotOccupancyCommandFilter final : public AInteractionCommandFilter {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _subject;
    bool _allowWhenOccupied = false;
    bool _allowWhenVacant = false;
    Localization::LocalizationKey _invalidReason;

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const override;
};

}
