#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"
#include "world/profile/Dna.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

struct EquipOutfitParameters {
    ProfileSystem::Dna PlayerDna;
    // The ids of the items that the avatar wears.
    std::vector<std::int32_t> OutfitList;
    std::string Origin;
};

// The player has chosen what his avatar looks like.
class PlayerAppearanceEvent final : public BaseAnalyticsEvent {
public:
    explicit PlayerAppearanceEvent(const EquipOutfitParameters& parameters);

    std::string Name() const override { return "player_appearance"; }

    int Revision() const override { return 1; }
};

}
