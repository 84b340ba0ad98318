#include "content/avatar/Wardrobe.h"
#include "avatar/assembly/AssembledAvatar.h"
#include "content/avatar/Figure.h"
#include "content/items/AvatarItems.h"
#include "content/items/Tags.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ItemService;

class WardrobeTest : public EngineTest {};

TEST_F(WardrobeTest, AllClothesInTheCatalogueExistInTheWardrobe) {
    AssetOf(Content::BuildTags);
    const ItemService items(
        {AssetOf(Content::BuildAvatarItems).Items, AssetOf(Content::BuildCustomWalkItems).Items});
    auto& wardrobe = AssetOf(Content::Avatar::BuildWardrobe);
    const auto& clothes = items.GetAllItemsOfType<ItemSystem::Avatar::AvatarItem>();
    EXPECT_GE(clothes.size(), 30);
    std::set<std::string> slots;
    for (const auto& item : clothes) {
        const auto& recipe = item->WardrobeRecipeReference;
        slots.insert(recipe.SlotType);
        ASSERT_TRUE(wardrobe.HasRecipe(recipe.WardrobeRecipeName)) << recipe.WardrobeRecipeName;
    }
    for (const auto& walk : items.GetAllItemsOfType<CustomWalk::CustomWalkItem>()) {
        EXPECT_EQ(walk->Animation()->_overrides._keys.size(), 9);
        EXPECT_TRUE(walk->CustomRaceName.empty() || wardrobe.HasRace(walk->CustomRaceName));
    }
    EXPECT_TRUE(items.GetDefaultCustomWalkItem());
    for (const std::string& removable : AssetOf(Content::BuildBodySlots).RemovableBodySlots())
        EXPECT_TRUE(slots.contains(removable));
    for (const char* const slot : {"Hair", "Top", "Legs", "Shoes"})
        EXPECT_TRUE(items.GetDefaultItemIdForSlotType(slot)) << slot;
}

TEST_F(WardrobeTest, AllClothesCanBeWorn) {
    auto& figure = NewNode("Figure");
    Content::Avatar::BuildFigure(figure);
    auto& avatar = *figure.Get<AvatarAssembly::AssembledAvatar>();
    avatar.ChangeRace("Pip");
    int builds = 0;
    avatar.CharacterCreated().Subscribe([&builds](AvatarAssembly::AssembledAvatar&) { ++builds; });
    avatar.CharacterUpdated().Subscribe([&builds](AvatarAssembly::AssembledAvatar&) { ++builds; });
    TurnUntil([&] { return builds == 1; });
    const std::size_t bare = avatar._renderer->Mesh()->Positions().size();
    // Each item has a slot of its own here, so that all are worn at once.
    for (const auto& item : AssetOf(Content::BuildAvatarItems).Items) {
        const auto& recipe =
            dynamic_cast<const ItemSystem::Avatar::AvatarItem&>(*item).WardrobeRecipeReference;
        avatar.SetSlot(recipe.WardrobeRecipeName, recipe.WardrobeRecipeName);
    }
    avatar.BuildCharacter();
    TurnUntil([&] { return builds == 2; });
    EXPECT_GT(avatar._renderer->Mesh()->Positions().size(), bare);
    EXPECT_TRUE(figure.FindDescendant("Bobble"));
    for (const BoneWeight& weight : avatar._renderer->Mesh()->BoneWeights()) {
        float sum = 0;
        for (const float part : weight.Weights)
            sum += part;
        ASSERT_NEAR(sum, 1, 0.001f);
    }
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
}
