/*
 * Checks that the wardrobe has what the items refer to, that a figure can wear all clothes at
 * once, and that the meshes for a distant view keep the face. The tests with a figure choose a
 * race and fill slots, then turn the engine until the result is there, since building takes some
 * turns. BoneSeenAt lets the last test ask what is visible at a point without drawing anything: it
 * names the bone that moves the frontmost triangle.
 */
#include "content/avatar/Wardrobe.h"
#include "avatar/assembly/AssembledAvatar.h"
#include "content/avatar/Figure.h"
#include "content/items/AvatarItems.h"
#include "content/items/Tags.h"
#include "engine/graphics/StandIns.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ItemService;

namespace {

// The name of the bone that moves what one sees at this place of a figure's front view.
std::string BoneSeenAt(const SkinnedMeshRenderer& figure, const Mesh& mesh, const Vector2& place) {
    const Mesh::Indices& indices = mesh.SubMesh(0);
    std::string bone;
    float front = 0;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
        const auto corner = [&](std::size_t number) {
            // Moves the corner so that the place becomes the origin of x and y. The depth stays as
            // it is.
            return mesh.Positions()[indices[i + number]] - Vector3(place, 0);
        };
        // Each share is twice the signed area between the place and the side opposite a corner.
        // For the corners (-1, -1), (1, -1) and (0, 1) around the origin the shares are 1, 1 and
        // 2, and their sum is 4. Divided by the sum, they are the weights with which the corners'
        // depths are blended.
        const Vector3 shares(
            Cross(corner(1), corner(2)).z, Cross(corner(2), corner(0)).z, Cross(corner(0), corner(1)).z);
        // A share of 0 or less means that the place is on an edge or outside, or that the triangle
        // is wound the other way and shows its back.
        if (std::min({shares.x, shares.y, shares.z}) <= 0)
            continue;
        const float z = Dot(shares, Vector3(corner(0).z, corner(1).z, corner(2).z)) / Dot(shares, Vector3(1));
        // The greatest z is in front. As the search starts at 0, surfaces at or behind that depth
        // don't count, and the name stays empty if nothing else is hit.
        if (z > front) {
            front = z;
            // The first bone of the first corner speaks for the whole triangle.
            bone = figure.Bones()[mesh.BoneWeights()[indices[i]].Bones[0]]->Node().Name();
        }
    }
    return bone;
}

}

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
    // A slot that can be emptied must also have something to put into it.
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
    // Both events count as a build, so the test needn't know which of them a build raises.
    avatar.CharacterCreated().Subscribe([&builds](AvatarAssembly::AssembledAvatar&) { ++builds; });
    avatar.CharacterUpdated().Subscribe([&builds](AvatarAssembly::AssembledAvatar&) { ++builds; });
    TurnUntil([&] { return builds == 1; });
    // Measured after the first build and before any clothes, for the comparison below.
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
    // Weights with another sum would scale the vertex towards the origin or away from it when the
    // bones move it.
    for (const BoneWeight& weight : avatar._renderer->Mesh()->BoneWeights()) {
        float sum = 0;
        for (const float part : weight.Weights)
            sum += part;
        ASSERT_NEAR(sum, 1, 0.001f);
    }
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
}

TEST_F(WardrobeTest, ADistantFaceKeepsItsMouthAndItsEyesBehindGlasses) {
    auto& figure = NewNode("Figure");
    Content::Avatar::BuildFigure(figure);
    auto& avatar = *figure.Get<AvatarAssembly::AssembledAvatar>();
    avatar.ChangeRace("Pip");
    avatar.SetSlot("Glasses", "SquareGlasses");
    const SkinnedMeshRenderer& renderer = *avatar._renderer;
    // The mesh is tested first, because Find takes a reference and there may be no mesh before the
    // first build.
    TurnUntil([&] { return renderer.Mesh() && Part<StandIns>().Find(*renderer.Mesh()); });
    for (const StandIns::StandIn& standIn : Part<StandIns>().Find(*renderer.Mesh())->InView) {
        // This place lies slightly beside the middle. BoneSeenAt passes over a place that is
        // exactly on an edge, so a seam along the middle would otherwise be a gap.
        EXPECT_EQ(BoneSeenAt(renderer, *standIn.Mesh, {0.003f, 1.701f}), "Mouth") << standIn.Error;
        for (const float x : {-0.12f, 0.12f})
            EXPECT_EQ(BoneSeenAt(renderer, *standIn.Mesh, {x, 1.85f}), "Eyes") << standIn.Error;
    }
}
