/*
 * Tests CharacterView, which dresses and animates an AssembledAvatar, and at the end the simpler
 * NpcView. The fixture registers a small set of items, and views are made inactive so that a test
 * can set fields before they wake up. Since the avatar becomes ready and is built in later frames,
 * most tests wait for readiness or for an update. They then read the outcome from mesh heights,
 * the race, shader colours or the position of a bone.
 */
#include "avatar/TestAvatar.h"
#include "avatar/view/NpcView.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "support/EngineTest.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Avatar::CharacterView;
using AvatarAssembly::AssembledAvatar;
using CustomWalk::CustomWalkItem;
using ItemSystem::Avatar::AvatarItem;
using ItemSystem::Holdables::HoldableSlotAttachment;
using Quenlow::AnimatorExtras::PlayerClips;
using testing::ElementsAre;
using testing::SizeIs;
using Utils::ServiceLocator;
using Utils::PrefsHandlers::QualitySettingsPrefs;

namespace {

// Clothes count from 1 and walks from 900'001, so the two kinds don't collide. The names stand for
// full ids, as returned by Id().
enum Id { Shirt = 1, Hair, Cap, Limping = 900'001, Striding, Strolling };

Ref<ItemSystem::AItem> Garment(int id, std::string recipe, std::string slot) {
    const auto item = Make<AvatarItem>();
    item->_id = id;
    item->WardrobeRecipeReference = {std::move(recipe), std::move(slot)};
    return item;
}

// The number idle marks the walk twice: as the pose that the clip puts the hips in and as the
// height of the attachment offset. A test can thus tell from either one which walk is in use.
Ref<ItemSystem::AItem> Walk(int id, std::string race, float idle) {
    const auto animation = Make<Animation::PlayerCustomWalkAnimationData>();
    animation->_overrides.Add(PlayerClips::ADAM_POSE_DEATH_IN, *Still("", idle));

    // Items do not keep their animations alive, so this does.
    struct Kept {
        std::vector<Ref<Animation::PlayerCustomWalkAnimationData>> Animations;
    };

    Part<Kept>().Animations.push_back(animation);
    const auto item = Make<CustomWalkItem>();
    // A walk stores its number without the part that marks its kind: 900'002 % 100'000 is 2. Id()
    // gives 900'002 again.
    item->_id = id % 100'000;
    item->_animationOverride = animation;
    item->CustomRaceName = std::move(race);
    item->AttachmentOffset = {0, idle, 0};
    return item;
}

void BuildHand(SceneNode& root) {
    root.Add<SlotSystem::BaseSlot>();
}

ShaderValues ColorsOf(const CharacterView& view) {
    return view.Node().GetInChildren<SkinnedMeshRenderer>()->PropertyBlock();
}

}

class CharacterViewTest : public EngineTest {
protected:
    CharacterViewTest() {
        ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{
            {Garment(Shirt, "Shirt", "Torso"), Garment(Hair, "Hair", "Head"), Garment(Cap, "Cap", "Hat"),
                Walk(Limping, "", 1), Walk(Striding, "Tall", 2), Walk(Strolling, "", 3)}}));
    }

    // Returns a view that is still inactive. The caller sets whatever the view needs at its start
    // and then activates the node.
    static CharacterView& AddView() {
        SceneNode& root = NewNode("Player");
        root.SetActive(false);
        BuildView(root);
        auto& view = root.Require<CharacterView>();
        view._holdableSlotTemplate = TemplateOf<SlotSystem::BaseSlot>(BuildHand);
        return view;
    }

    CharacterView& AddReadyView() {
        CharacterView& view = AddView();
        view.Node().SetActive(true);
        TurnUntil([&] { return view.IsReady(); });
        return view;
    }

    // Subscribes before asking, so that the update can't be missed. The handler refers to a local
    // variable and therefore has to be removed before the method returns.
    void Build(CharacterView& view) {
        bool isUpdated = false;
        const auto handler = view.OnAvatarUpdated().Subscribe([&] { isUpdated = true; });
        view.BuildCharacter();
        TurnUntil([&] { return isUpdated; });
        view.OnAvatarUpdated().Unsubscribe(handler);
    }

    static std::vector<float> Shown(const CharacterView& view) {
        return HeightsOf(*view.Node().GetInChildren<AssembledAvatar>());
    }

    static std::string RaceOf(const CharacterView& view) {
        return view.Node().GetInChildren<AssembledAvatar>()->Race();
    }
};

TEST_F(CharacterViewTest, CallsBeforeTheAvatarExistsAreCarriedOutLaterInOrder) {
    CharacterView& view = AddView();
    view.Node().SetActive(true);
    std::string order;
    // This listener was there before the clothes were asked for and the one below came after, so
    // they see a bare and a dressed avatar if listeners and calls wait in one common order.
    view.OnAvatarReady().Subscribe([&] { order += view.GetCurrentItemOnSlot("Torso") ? "worn" : "bare "; });
    view.EquipItems({Shirt, Striding});
    view.BuildCharacter();
    view.BuildCharacter();
    view.ChangeDna({0, {255, 128, 0}, {0, 0, 255}});
    view.OnAvatarReady().Subscribe([&] { order += view.GetCurrentItemOnSlot("Torso") ? "worn" : "bare"; });
    int updates = 0;
    view.OnAvatarUpdated().Subscribe([&] { ++updates; });
    // The walk asked for above is still waiting, too.
    EXPECT_EQ(view.CurrentCustomWalk.Value(), nullptr);
    TurnUntil([&] { return updates > 0; });
    Turn(0, 3);
    EXPECT_EQ(order, "bare worn");
    EXPECT_EQ(updates, 1);
    // Striding brings the race Tall, whose body is 3, and the shirt adds 4. The two requests for a
    // build have led to one update.
    EXPECT_THAT(Shown(view), ElementsAre(3, 4));
    EXPECT_NEAR(ColorsOf(view).ColorOf(ShaderPropertyId("_SkinColor")).G, 128 / 255.0f, 0.0001f);
    EXPECT_EQ(ColorsOf(view).ColorOf(ShaderPropertyId("_HairColor")), Color(0, 0, 1));
}

TEST_F(CharacterViewTest, ABodyAppearsWhenItIsDressedOrAfterAWhileUnlessItIsHidden) {
    const auto isSeen = [](const CharacterView& view) {
        // The body is hidden by switching off the renderer's node, so the search has to include
        // inactive nodes.
        return view.GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->Node().IsActive();
    };
    CharacterView& dressed = AddReadyView();
    EXPECT_FALSE(isSeen(dressed));
    Build(dressed);
    EXPECT_TRUE(isSeen(dressed));

    CharacterView& uniformed = AddView();
    SceneNode& figure = uniformed.Node().AddChild("");
    BuildAvatar(figure);
    // This figure wears something before its view wakes up, so it is seen as soon as the view is
    // ready, without a build.
    figure.Get<AssembledAvatar>()->SetSlot("Torso", "Shirt");
    uniformed.Node().SetActive(true);
    TurnUntil([&] { return uniformed.IsReady(); });
    EXPECT_TRUE(isSeen(uniformed));

    CharacterView& hidden = AddView();
    hidden.SetBodyVisible(false);
    hidden.Node().SetActive(true);
    CharacterView& bare = AddReadyView();
    // Together the two turns pin the delay down: after 4.9 seconds the bare body is still unseen,
    // after 5.1 it is shown.
    Turn(4.9);
    EXPECT_FALSE(isSeen(bare));
    Turn(0.2);
    EXPECT_TRUE(isSeen(bare));
    // The delay counts as being dressed for a hidden view as well, but the body stays unseen until
    // it is made visible.
    EXPECT_TRUE(hidden.IsDressed());
    EXPECT_FALSE(isSeen(hidden));
    hidden.SetBodyVisible(true);
    EXPECT_TRUE(isSeen(hidden));
}

TEST_F(CharacterViewTest, EquippingASetTakesOffAllOtherClothes) {
    CharacterView& view = AddReadyView();
    // There is no item 77. It is passed over and the rest of the set is put on: shirt 4, hair 6
    // and 7.
    view.EquipItems({Shirt, Hair, 77, Strolling});
    Build(view);
    EXPECT_THAT(Shown(view), ElementsAre(1, 2, 4, 6, 7));
    view.ApplyItems({Cap, Striding});
    // ApplyItems was given Striding but has left the walk as it was.
    EXPECT_EQ(view.CurrentCustomWalk.Value()->Id(), Strolling);
    view.EquipItems({Cap, Hair});
    Build(view);
    // The shirt's 4 is gone because the new set has nothing for the torso. The cap adds 5 and
    // hides 2 and 7, which come back below when it is taken off.
    EXPECT_THAT(Shown(view), ElementsAre(1, 6, 5));
    EXPECT_EQ(view.GetCurrentItemOnSlot("Torso"), nullptr);
    EXPECT_EQ(view.CurrentCustomWalk.Value()->Id(), Strolling) << "a set without a walk leaves it";
    view.ItemUnequipped(*view.GetCurrentItemOnSlot("Hat"));
    view.ItemEquipped(nullptr);
    Build(view);
    EXPECT_THAT(Shown(view), ElementsAre(1, 2, 6, 7));
}

TEST_F(CharacterViewTest, AWalkBringsItsClipsAndItsRace) {
    CharacterView& view = AddReadyView();
    const auto place = [&] {
        // The animator needs some time to pass before the hips take the pose of the current clip.
        Turn(0.1);
        return view.Node().FindDescendant("Hips")->Transform().LocalPosition().x;
    };
    EXPECT_EQ(place(), 10);
    EXPECT_EQ(view.AttachmentOffset(), Vector3(0));
    int changes = 0;
    view.CurrentCustomWalk.Changed().Subscribe([&](const auto&) { ++changes; });
    // With true as the second argument the walk in the set is not put on.
    view.EquipItems({Striding}, true);
    EXPECT_EQ(changes, 0);
    // The first of two walks wins. If Limping had won, the next call would have been a second
    // change; as it is, Striding is merely confirmed.
    view.EquipItems({Striding, Limping});
    view.EquipItems({Striding});
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(RaceOf(view), "Tall");
    EXPECT_EQ(place(), 2);
    EXPECT_EQ(view.AttachmentOffset(), Vector3(0, 2, 0));
    view.EquipItems({Limping});
    // Limping doesn't ask for Tall, so the view goes back to its former race.
    EXPECT_EQ(RaceOf(view), "Adam");
    EXPECT_EQ(place(), 1);
}

TEST_F(CharacterViewTest, TheHandSlotIsAttachedToABoneAndCanBeMoved) {
    CharacterView& view = AddReadyView();
    const Handle<SlotSystem::BaseSlot> hand = view.HoldableSlot();
    EXPECT_EQ(hand->Node().Parent()->Name(), "Head");
    view.UpdateSlotAttachment(HoldableSlotAttachment::Waist);
    EXPECT_EQ(hand->Node().Parent()->Name(), "Hips");
    // The slot sits exactly on its new bone; no offset is carried over from the old one.
    EXPECT_EQ(hand->Transform().LocalPosition(), Vector3(0));

    CharacterView& other = AddView();
    // The figure has no such bone. The view logs this and still becomes ready, but a later attempt
    // to move the slot throws.
    other._holdableAttachmentBoneNames[HoldableSlotAttachment::Hand] = "Avatar/Paw";
    other.Node().SetActive(true);
    TurnUntil([&] { return other.IsReady(); });
    EXPECT_THAT(Logged(LogLevel::Exception),
        ElementsAre(testing::HasSubstr("[CharacterView] Could not find Hand slot parent")));
    EXPECT_THROW(other.UpdateSlotAttachment(HoldableSlotAttachment::Waist), KeyNotFoundError);
}

TEST_F(CharacterViewTest, BlobShadowsAreShownOnlyAtLowQuality) {
    QualitySettingsPrefs::SetHighQuality(true);
    CharacterView& view = AddView();
    view._shadowDecalProjector = view.Node().AddChild("Decal").Add<DecalProjector>();
    view._shadow = view.Node().AddChild("Shadow");
    view.Node().SetActive(true);
    EXPECT_FALSE(view._shadowDecalProjector->IsEnabled());
    // The view follows the setting while it is active, without being made again.
    QualitySettingsPrefs::SetHighQuality(false);
    EXPECT_TRUE(view._shadowDecalProjector->IsEnabled());
    view.HideBlobShadows();
    EXPECT_FALSE(view._shadow->IsActiveSelf());
    view.ShowBlobShadows();
    // The flag is set by hand while the shadow is on. HideBlobShadows then takes it for hidden
    // already and leaves the node alone, which shows that the flag decides and not the node's
    // state.
    view._hidden = true;
    view.HideBlobShadows();
    EXPECT_TRUE(view._shadow->IsActiveSelf());
}

TEST_F(CharacterViewTest, NonPlayerCharactersHaveTheirOwnColours) {
    SceneNode& root = NewNode("Baker");
    root.SetActive(false);
    BuildAvatar(root);
    auto& baker = root.Add<Avatar::NpcView>();
    baker._avatar = root.Get<AssembledAvatar>();
    baker._avatar->_race = "Tall";
    baker._skinColor = {0.5f, 0.4f, 0.3f};
    baker._hairColor = {1, 0, 0};
    root.SetActive(true);
    // Colours are applied some time after activation, so an empty block means that it is too early
    // to compare.
    TurnUntil([&] { return !baker._avatar->_renderer->PropertyBlock().IsEmpty(); });
    const ShaderValues& colors = baker._avatar->_renderer->PropertyBlock();
    EXPECT_EQ(colors.ColorOf(ShaderPropertyId("_SkinColor")), baker._skinColor);
    EXPECT_EQ(colors.ColorOf(ShaderPropertyId("_HairColor")), baker._hairColor);
}
