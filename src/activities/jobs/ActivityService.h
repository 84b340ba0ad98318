#pragma once

#include "engine/scene/DataAsset.h"
#include "foundation/values/SerializedValues.h"
#include "world/activity/ActivityId.h"
#include "world/items/AvatarItem.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using Server::DataStructures::ActivityId;

// The clothes for a job.
class ActivityOutfit final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<ItemSystem::Avatar::AAvatarItemBase>> AvatarItems;
};

// The outfits of all jobs that have one.
class ListOfActivitiesOutfits final : public Engine::DataAsset {
public:
    Utils::SerializedDictionary<ActivityId, Engine::Handle<ActivityOutfit>> Outfits;
};

// Knows the outfits of the jobs. A service.
class ActivityService final : public Engine::Counted {
public:
    explicit ActivityService(Engine::Handle<ListOfActivitiesOutfits> outfits)
        : _outfits(std::move(outfits)) {}

    // The items' global ids. Empty for a job without an outfit.
    std::vector<int> GetOutfitForActivity(ActivityId activity) const {
        std::vector<int> items;
        if (const Engine::Handle<ActivityOutfit> outfit = _outfits->Outfits.ValueOr(activity, nullptr)) {
            for (const auto& item : outfit->AvatarItems)
                items.push_back(item->Id());
        }
        return items;
    }

private:
    const Engine::Handle<ListOfActivitiesOutfits> _outfits;
};

}
