#include "content/items/Icons.h"
#include "content/Game.h"
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "engine/content/ContentStore.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Sprite.h"
#include "foundation/services/ServiceLocator.h"
#include "support/UiTest.h"
#include "things/thumbnails/ThumbnailGeneratorController.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ItemService;
using Quenlow::Zimbary::Tech::ThumbnailGenerator::ThumbnailGeneratorController;

namespace {

int OpaqueShare(const Image& picture) {
    const auto opaque =
        std::ranges::count_if(picture.Pixels(), [](const Color32& pixel) { return pixel.A > 200; });
    return static_cast<int>(opaque * 100 / static_cast<std::ptrdiff_t>(picture.Pixels().size()));
}

}

class IconsTest : public UiTest {
protected:
    IconsTest() { Content::Register(); }
};

TEST_F(IconsTest, ItemsOfAllKindsHaveIconsWithATransparentBackground) {
    const auto items = Make<ItemService>(
        std::vector<ItemSystem::ItemList>{Content::WithIcons(AssetOf(Content::BuildAvatarItems)).Items,
            Content::WithIcons(AssetOf(Content::BuildCustomWalkItems)).Items,
            Content::WithIcons(AssetOf(Content::BuildGestures)).Items,
            Content::WithIcons(AssetOf(Content::BuildHoldableItems)).Items,
            Content::WithIcons(AssetOf(Content::BuildHouseItems)).Items,
            Content::WithIcons(AssetOf(Content::BuildVehicleItems)).Items});
    Utils::ServiceLocator::Add(items);
    const std::vector ids{1, 22, 61, 82, 101, 121, 141, 900003, 200001, 100021};
    const auto load = [&](int id) {
        return Part<ContentStore>().Load<Sprite>(items->TryGetItem(id)->Icon().RuntimeKey()).Result;
    };
    std::vector<Task<Ref<Sprite>>> loads;
    std::ranges::transform(ids, std::back_inserter(loads), load);
    std::vector<Image> pictures;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const Image& picture = Await(loads[i], 0.02)->Texture()->Pixels();
        EXPECT_GT(OpaqueShare(picture), 8) << ids[i];
        EXPECT_EQ(picture.At(0, 0).A, 0) << ids[i];
        EXPECT_EQ(std::ranges::count(pictures, picture), 0) << ids[i];
        pictures.push_back(picture);
    }
    // Cars are modelled on other threads, while the game's clock stands still.
    for (const int id : {500001, 600001})
        EXPECT_GT(OpaqueShare(Await(load(id))->Texture()->Pixels()), 8) << id;
    EXPECT_EQ(Await(load(61)), loads[2].Get());
    EXPECT_THROW(Await(Part<ContentStore>().Load<Sprite>("icon:99").Result), KeyNotFoundError);
}

TEST_F(IconsTest, TheToolWritesTheIconsOfARange) {
    Part<Graphics>().OpenOffscreen();
    Content::StartScene("thumbnails");
    Turn(0.02, 2);
    auto& tool = *FindAny<ThumbnailGeneratorController>();
    const auto take = [&](int from, int to) {
        tool._itemRange = {from, to};
        Click(tool._takeSnapshotsFromRange->Transform());
    };
    take(25, 21);
    EXPECT_TRUE(tool._takeSnapshotsFromRange->IsInteractable());
    take(61, 62);
    EXPECT_FALSE(tool._takeSnapshotsFromRange->IsInteractable());
    EXPECT_FALSE(tool._itemsDropdown->IsInteractable()) << "The pictures would show another item.";
    TurnUntil([&] { return tool._takeSnapshotsFromRange->IsInteractable(); }, 0.02);
    for (const char* const file : {"thumb-000061.png", "thumb-000062.png"})
        EXPECT_GT(OpaqueShare(Image::Decode(ReadFile(DataFolder() + "/Game/Art/Thumbs/" + file))), 20)
            << file;
    // A thing changes nothing about the avatar, so there is no change to wait for.
    take(100021, 100021);
    TurnUntil([&] { return tool._takeSnapshotsFromRange->IsInteractable(); }, 0.02);
    const std::string icon = DataFolder() + "/Game/Art/Thumbs/thumb-100021.png";
    const Bytes guitar = ReadFile(icon);
    tool._itemsDropdown->SetValue(1);
    Turn(0.02, 60);
    tool._searchInput->SetText("AvatarItemChinos");
    Turn(0.02, 60);
    EXPECT_EQ(tool._stage->_character->GetCurrentItemOnSlot("Legs")->Name(), "AvatarItemJeans")
        << "The avatar puts on nothing that is only looked for: it would keep it.";
    tool._searchInput->SetText("HoldableGuitar");
    Click(*tool._takeSnapshot);
    TurnUntil([&] { return tool._takeSnapshot->IsInteractable(); }, 0.02);
    EXPECT_TRUE(ReadFile(icon) == guitar) << "of what the search has found";

    const auto names = [&](const char* search) {
        tool._searchInput->SetText(search);
        return tool._itemsDropdown->Options();
    };
    EXPECT_FALSE(names("shirt").empty());
    EXPECT_EQ(names("SHIRT"), names("shirt"));
}
