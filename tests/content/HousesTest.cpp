#include "content/houses/Houses.h"
#include "content/houses/Street.h"
#include "content/items/HouseItems.h"
#include "content/items/Tags.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"
#include "things/houses/House.h"
#include "things/houses/HouseLock.h"
#include "world/items/ItemService.h"

#include <set>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Behaviours::EntityBehaviour;
using ItemSystem::Houses::HouseItem;

namespace {

class HousesContentTest : public EngineTest {
protected:
    HousesContentTest() { AssetOf(Content::BuildTags); }

    static std::vector<Ref<HouseItem>> Items() {
        std::vector<Ref<HouseItem>> items;
        for (const auto& item : AssetOf(Content::BuildHouseItems).Items)
            items.emplace_back(dynamic_cast<HouseItem*>(item.Get()));
        return items;
    }
};

}

TEST_F(HousesContentTest, EachPlotHasAtLeastTwoHousesThatFit) {
    const std::vector<Ref<HouseItem>> items = Items();
    for (const Content::Plot& plot : Content::Plots) {
        const auto fits = [&](const Ref<HouseItem>& item) {
            return std::ranges::find(item->ValidTerrains, plot.Type) != item->ValidTerrains.end();
        };
        EXPECT_GE(std::ranges::count_if(items, fits), 2) << static_cast<int>(plot.Type);
    }
}

// Without an id of its own, a part would have a different id in each client, or the id of the house.
TEST_F(HousesContentTest, AllPartsOfAHouseAreRegisteredWithIt) {
    for (const BuildFunction build :
        {Content::BuildCottage, Content::BuildBeachHouse, Content::BuildTownHouse, Content::BuildVilla}) {
        const SceneNode& root = TemplateOf(build);
        const auto house = root.Get<House::House>();
        ASSERT_TRUE(house);
        EXPECT_TRUE(house->_entity && house->_billboard && house->_tracker && house->_safeRespawn);
        ASSERT_EQ(house->_renderers.size(), 1u);
        EXPECT_TRUE(house->_renderers[0]);
        std::set<std::string> ids;
        for (const Handle<EntityBehaviour>& entity :
            root.GetAllInChildren<EntityBehaviour>(Inactive::Included)) {
            if (entity == house->_entity)
                continue;
            EXPECT_TRUE(entity->_manualRegister) << entity->_id;
            EXPECT_TRUE(ids.insert(entity->_id).second) << entity->_id;
            EXPECT_EQ(entity->_id.find('_'), std::string::npos) << entity->_id;
        }
        EXPECT_EQ(ids.size(), house->_ownables.size());
        for (const Handle<SceneNode>& node : house->_ownables)
            EXPECT_TRUE(node->Get<Entities::IOwnableEntity>());
        const auto lock = root.Get<House::HouseLock>();
        ASSERT_FALSE(lock->_locks.empty());
        EXPECT_EQ(lock->_locks.size(), lock->_exteriorDoors.size());
        for (const Handle<Collider>& blocker : lock->_locks)
            EXPECT_FALSE(blocker->IsEnabled());
    }
}
