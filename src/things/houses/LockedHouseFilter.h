#pragma once

#include "things/houses/HouseLock.h"
#include "world/commands/AInteractionCommandFilter.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Refuses the command of a thing inside a house to players whom the lock keeps out: taps pass through walls.
class LockedHouseFilter final : public Entities::Clickable::AInteractionCommandFilter {
public:
    Engine::Handle<HouseLock> _lock;

    Entities::Clickable::FilterStatus GetStatus(const Entities::Clickable::IWorldClickInfo&,
        const Entities::Clickable::MetadataCollection& metadata) const override {
        return ValidIf(
            !_lock->KeepsPlayerOut(), {HouseLock::TOAST_HOUSE_IS_LOCKED, "This House is locked!"}, metadata);
    }
};

}
