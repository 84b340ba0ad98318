#include "content/items/AvatarItems.h"

#include "content/avatar/Body.h"
#include "content/avatar/Motions.h"
#include "content/items/Icons.h"
#include "content/items/Tags.h"
#include "world/items/AvatarItem.h"
#include "world/items/CustomWalkItem.h"
#include "world/items/OutfitItem.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Animation::PlayerCustomWalkAnimationData;
using Avatar::BaseClip;
using CustomWalk::AvatarCameraTarget;
using CustomWalk::CustomWalkItem;
using ItemSystem::ListOfItems;
using ItemSystem::Avatar::AvatarItem;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::Zimbary::Localization::LocalizationKey;
namespace BodyData = Quenlow::Zimbary::Gameplay::Avatar::BodyData;
namespace TagId = TagSystem::TagId;

namespace {

// The pieces of the rain outfit.
constexpr std::array<std::string_view, 3> RainClothes{"Raincoat", "Souwester", "RainBoots"};

struct Piece {
    const char* Recipe;
    const char* Name;
    // The tag that locks the item; null if every player has it.
    const char* Lock = nullptr;
};

constexpr const char* Sold = TagId::StorePack;
constexpr const char* InPass = TagId::FoundersPass;
// Only players who own such an item see it.
constexpr const char* Reward = TagId::ShowIfOwned;

// A wardrobe slot and the items that fit it. Unless the slot may be empty, its first piece is the default.
struct Slot {
    const char* Name;
    const char* Tag;
    int FirstId;
    bool MayBeEmpty;
    std::vector<Piece> Pieces;
};

const std::vector<Slot>& Slots() {
    static const std::vector<Slot> slots{
        {"Hair", TagId::Hair, 1, false,
            {{"Tousled", "Tousled hair"}, {"Bob", "Bob"}, {"Curls", "Curls"}, {"Buns", "Two buns"},
                {"Quiff", "Quiff"}, {"Ponytail", "Ponytail"}}},
        {"Hat", TagId::Hat, 21, true,
            {{"Beanie", "Bobble hat"}, {"Cap", "Cap"}, {"StrawHat", "Straw hat", Sold},
                {"Crown", "Crown", Sold}, {"Souwester", "Sou'wester", Sold},
                {"Nightcap", "Nightcap", Reward}}},
        {"Glasses", TagId::Eye, 41, true,
            {{"RoundGlasses", "Round glasses"}, {"Sunglasses", "Sunglasses", Sold},
                {"SquareGlasses", "Square glasses", InPass}}},
        {"Top", TagId::UpperBodyPrimary, 61, false,
            {{"Tee", "T-shirt"}, {"StripedShirt", "Striped shirt", Sold}, {"Hoodie", "Hoodie"},
                {"Vest", "Vest"}, {"Jumper", "Jumper"}, {"Raincoat", "Raincoat", Sold}}},
        {"Legs", TagId::LowerBodyPrimary, 81, false,
            {{"Jeans", "Jeans"}, {"Shorts", "Shorts"}, {"Leggings", "Leggings"}, {"Chinos", "Chinos"},
                {"Skirt", "Skirt"}}},
        {"Shoes", TagId::Shoes, 101, false,
            {{"Sneakers", "Sneakers"}, {"Boots", "Boots", InPass}, {"Wellingtons", "Wellingtons", Sold},
                {"Trainers", "Trainers"}, {"RainBoots", "Rain boots", Sold},
                {"Slippers", "Slippers", Reward}}},
        {"Back", TagId::Back, 121, true,
            {{"Backpack", "Backpack"}, {"Wings", "Wings", Sold}, {"Guitar", "Guitar", InPass}}},
        {"Apron", TagId::UpperBodySecondary, 141, true, {{"Apron", "Apron"}}}};
    return slots;
}

void AddClips(PlayerCustomWalkAnimationData& data, AnimationClip& walk, AnimationClip& run,
    AnimationClip& idle = BaseClip(PlayerClips::IDLE)) {
    using enum PlayerClips;
    data._overrides.Add(WALK, walk);
    data._overrides.Add(RUN, run);
    data._overrides.Add(IDLE, idle);
    // The custom walk before this one may have replaced these clips, too, so they are set back.
    for (const PlayerClips clip :
        {JUMP_FALL_LOOP, JUMP_IN, LANDING, JUMP_TOP_LOOP, SWIMMING, SWIMMING_FLOATING})
        data._overrides.Add(clip, BaseClip(clip));
}

void BuildUsualWalk(PlayerCustomWalkAnimationData& data) {
    AddClips(data, BaseClip(PlayerClips::WALK), BaseClip(PlayerClips::RUN));
}

void BuildBouncyWalk(PlayerCustomWalkAnimationData& data) {
    Content::Avatar::Gait walk = Content::Avatar::Walking();
    walk.Bounce = -0.04f;
    walk.Crouch = 0.06f;
    walk.Lift = 0.2f;
    walk.Sway = 0.035f;
    walk.Roll = 8;
    walk.ArmSwing = 44;
    walk.Elbow = 40;
    walk.Lean = -2;
    Content::Avatar::Gait run = Content::Avatar::Running();
    run.Bounce = 0.09f;
    run.Lean = 8;
    run.ArmOut = 28;
    const auto make = [](const Content::Avatar::Gait& gait) {
        const auto clip = Make<AnimationClip>();
        Content::Avatar::Animate(*clip, gait);
        return clip;
    };
    AddClips(data, *make(walk), *make(run));
}

// Shorter legs take shorter and quicker steps.
void BuildPipWalk(PlayerCustomWalkAnimationData& data) {
    const auto make = [](Content::Avatar::Gait gait) {
        gait.Speed /= Content::Avatar::PipLegs;
        gait.Length *= Content::Avatar::PipLegs;
        gait.Roll *= 2;
        gait.ArmOut += 12;
        const auto clip = Make<AnimationClip>();
        Content::Avatar::Animate(*clip, gait);
        return clip;
    };
    AddClips(data, *make(Content::Avatar::Walking()), *make(Content::Avatar::Running()));
}

// Walks with outstretched arms, like a sleepwalker.
void BuildSleepwalk(PlayerCustomWalkAnimationData& data) {
    using namespace Content::Avatar;
    Gait walk = Walking();
    walk.Length = 0.52f;
    walk.Lift = 0.07f;
    walk.Kick = 34;
    walk.Width = 0.02f;
    walk.Sway = 0.05f;
    walk.Roll = 7;
    walk.Lean = -3;
    walk.CounterTwist = 5;
    walk.ArmForward = 84;
    walk.ArmSwing = 5;
    walk.ArmOut = 4;
    walk.Elbow = 8;
    walk.ElbowSwing = 6;
    Gait run = walk;
    run.Speed = 6;
    run.Length = 0.44f;
    run.Contact = 0.3f;
    run.Lift = 0.16f;
    run.Bounce = 0.03f;
    run.Kick = 60;
    run.Lean = 4;
    const auto move = [](const Gait& gait) {
        const auto clip = Make<AnimationClip>();
        Animate(*clip, gait);
        return clip;
    };
    const auto standing = Make<AnimationClip>();
    Animate(*standing, 5, true, 24, [](float time) {
        const float sway = Wave(time);
        Pose pose = Standing(time);
        pose.Turn(Bone::Chest, 0, 0, 3 * sway).Turn(Bone::Head, 12 + 4 * Wave(time * 2), 0, 9 * sway);
        for (const Side side : {Side::Left, Side::Right})
            pose.Arm(side, 82 + 3 * Wave(time * 2 - 0.1f * SignOf(side)), 4, 8, 8).Hand(side, 14, 18);
        return pose;
    });
    AddClips(data, *move(walk), *move(run), *standing);
}

Ref<CustomWalkItem> MakeWalk(
    int id, const char* name, PlayerCustomWalkAnimationData& data, float height = 1) {
    const auto item = Make<CustomWalkItem>();
    item->_id = id;
    item->_nameLocalizationKey = LocalizationKey("CustomWalk" + std::to_string(id), name);
    item->_animationOverride = data;
    // Camera targets and positions of the avatar editor, in world units.
    const auto add = [&](AvatarCameraTarget target, float at, float distance) {
        item->EditAvatarCameraTarget.Set(target, {0, at * height, 0});
        item->EditAvatarCameraPosition.Set(target, {0, (at + 0.1f) * height, distance});
    };
    add(AvatarCameraTarget::FullBody, 0.76f, 4.7f);
    add(AvatarCameraTarget::Torso, 1.05f, 2.9f);
    add(AvatarCameraTarget::Legs, 0.4f, 2.4f);
    add(AvatarCameraTarget::Head, 1.42f, 2.1f);
    return item;
}

void AddColors(BodyData::ColorConfigList& list, const std::vector<Color32>& colors) {
    for (const Color32& color : colors) {
        const auto config = Make<BodyData::ColorConfig>();
        config->_id = static_cast<int>(list.ColorConfigs.size()) + 1;
        config->_color = color;
        list.ColorConfigs.push_back(config);
    }
}

}

void BuildAvatarItems(ListOfItems& list) {
    for (const Slot& slot : Slots()) {
        int id = slot.FirstId;
        for (const Piece& piece : slot.Pieces) {
            const auto item = Make<AvatarItem>();
            item->DefaultItem = !slot.MayBeEmpty && id == slot.FirstId;
            item->_id = id++;
            item->_nameLocalizationKey =
                LocalizationKey(std::string("AvatarItem") + piece.Recipe, piece.Name);
            AddTag(*item, slot.Tag);
            if (piece.Lock)
                AddTag(*item, piece.Lock);
            if (std::ranges::find(RainClothes, std::string_view(piece.Recipe)) != RainClothes.end())
                AddTag(*item, TagId::ArmorPowerUp);
            item->WardrobeRecipeReference = {piece.Recipe, slot.Name};
            list.Items.emplace_back(item);
        }
    }
}

void BuildCustomWalkItems(ListOfItems& list) {
    list.Items.emplace_back(MakeWalk(1, "Usual", AssetOf(BuildUsualWalk)));
    const Ref<CustomWalkItem> bouncy = MakeWalk(2, "Bouncy", AssetOf(BuildBouncyWalk));
    AddTag(*bouncy, TagId::StorePack);
    list.Items.push_back(bouncy);
    const Ref<CustomWalkItem> pip = MakeWalk(3, "Pip", AssetOf(BuildPipWalk), 0.88f);
    pip->CustomRaceName = "Pip";
    pip->CameraTargetBottomRigOffset = {0, 1.8f, 0};
    pip->CameraTargetMiddleRigOffset = pip->CameraTargetTopRigOffset = {0, 1.45f, 0};
    pip->TextContainerAboveHeadPosition = {0, 2.8f, 0};
    list.Items.emplace_back(pip);
    const Ref<CustomWalkItem> asleep = MakeWalk(4, "Sleepwalker", AssetOf(BuildSleepwalk));
    AddTag(*asleep, TagId::ShowIfOwned);
    list.Items.push_back(asleep);
}

void BuildOutfits(ListOfItems& list) {
    const auto outfit = Make<ItemSystem::Outfit::OutfitItem>();
    outfit->_id = 1;
    outfit->_nameLocalizationKey = LocalizationKey("OutfitRain", "Raincoat, hat and boots");
    outfit->SetName("OutfitRain");
    outfit->PowerUpTag = TagSystem::TagListing::GetById(TagId::ArmorPowerUp);
    AddTag(*outfit, TagId::StorePack);
    AddTag(*outfit, TagId::ShooterOutfit);
    for (const Ref<ItemSystem::AItem>& item : AssetOf(BuildAvatarItems).Items) {
        if (item->ContainsTag(TagId::ArmorPowerUp))
            outfit->OutfitParts.push_back(item->Id());
        // The coat's icon stands for the whole outfit.
        if (item->ContainsTag(TagId::ArmorPowerUp) && item->ContainsTag(TagId::UpperBodyPrimary))
            outfit->_addressableIcon = IconOf(*item);
    }
    list.Items.emplace_back(outfit);
}

void BuildRainProtection(Player::PowerUp::PlayerPowerUp& protection) {
    protection._powerUpTag = TagSystem::TagListing::GetById(TagId::ArmorPowerUp);
    protection._minEquipToPowerUp = RainClothes.size();
    protection._damageReductionPercentage = 1 / 3.0f;
}

ItemSystem::ItemList DefaultOutfit() {
    ItemSystem::ItemList outfit;
    std::ranges::copy_if(AssetOf(BuildAvatarItems).Items, std::back_inserter(outfit), [](const auto& item) {
        return dynamic_cast<const ItemSystem::Avatar::AAvatarItemBase&>(*item).DefaultItem;
    });
    outfit.push_back(AssetOf(BuildCustomWalkItems).Items.front());
    return outfit;
}

void BuildBartendersClothes(ActivitySystem::ActivityOutfit& outfit) {
    for (const Ref<ItemSystem::AItem>& item : AssetOf(BuildAvatarItems).Items) {
        auto& garment = dynamic_cast<AvatarItem&>(*item);
        const std::string& recipe = garment.WardrobeRecipeReference.WardrobeRecipeName;
        if (recipe == "Apron" || recipe == "Cap")
            outfit.AvatarItems.emplace_back(&garment);
    }
}

void BuildWorkClothes(ActivitySystem::ListOfActivitiesOutfits& outfits) {
    outfits.Outfits.Set(ActivitySystem::ActivityId::Bartender, AssetOf(BuildBartendersClothes));
}

void BuildSkinTones(BodyData::ColorConfigList& list) {
    AddColors(list, {{250, 218, 196}, {240, 194, 160}, {226, 172, 132}, {204, 146, 104}, {172, 114, 78},
                        {138, 90, 60}, {104, 66, 46}, {76, 48, 36}});
}

void BuildHairColors(BodyData::ColorConfigList& list) {
    AddColors(list, {{38, 30, 30}, {70, 46, 36}, {104, 68, 46}, {146, 94, 56}, {200, 138, 74},
                        {232, 196, 124}, {190, 84, 48}, {196, 196, 200}, {90, 130, 180}, {214, 120, 150}});
}

void BuildBodySlots(BodyData::BodySlotsConfig& slots) {
    for (const Slot& slot : Slots()) {
        if (slot.MayBeEmpty)
            slots._removableBodySlots.emplace_back(slot.Name);
    }
}

}
