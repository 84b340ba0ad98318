/*
 * Builds four water weapons: how they are held, their models, and their ranges, cooldowns and
 * damage. Each public builder configures a WeaponItem and gives it a Shape function as its object
 * template. That function models the weapon under a scaled child, finishes the building, makes the
 * object holdable and only then adds the gun with its muzzle, sound and projectile or trail. Model
 * measurements are in unscaled units, so whatever is attached outside the child has to be
 * multiplied by Size.
 */
#include "content/items/Weapons.h"

#include "activities/shooter/weapons/ProjectileGun.h"
#include "activities/shooter/weapons/Shotgun.h"
#include "content/avatar/Posing.h"
#include "content/building/Site.h"
#include "content/items/Holding.h"
#include "content/items/JoinedShapes.h"
#include "content/items/Splashes.h"
#include "content/items/Tags.h"
#include "content/Players.h"
#include "content/sounds/Splashes.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Template.h"
#include "world/tags/TagId.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter::Weapon;
using Animation::PlayerHoldableAnimationData;
using Content::Avatar::Side;
using Quenlow::AnimatorExtras::DefaultVariants;
using Quenlow::AnimatorExtras::PlayerClips;
namespace TagId = TagSystem::TagId;

namespace {

constexpr Color32 Sea(58, 150, 184);
constexpr Color32 DeepSea(38, 104, 140);
constexpr Color32 Lemon(248, 208, 84);
constexpr Color32 Coral(236, 112, 92);
constexpr Color32 Plum(146, 108, 190);
constexpr Color32 Rose(246, 158, 190);
constexpr Color32 Mint(152, 222, 200);
constexpr Color32 Green(92, 166, 106);
constexpr Color32 Brass(222, 178, 96);
constexpr Color32 Soap(250, 186, 214);

// --- How they are held ---

// Carrying a weapon, which points in the direction of the forearm.
Avatar::Pose AtTheReady() {
    Avatar::Pose pose;
    return pose.Arm(Side::Right, 2, 14, 74, 10).Hand(Side::Right, 0, 74);
}

// Blends between steady aim and full recoil. A kick of 0 gives arm values of 84, 6, 8, 4 and a
// level hand; a kick of 1 raises the first to 89 and the third to 16, and turns the hand by -16.
Avatar::Pose Aiming(float kick) {
    Avatar::Pose pose;
    return pose.Arm(Side::Right, 84 + 5 * kick, 6, 8 + 8 * kick, 4).Hand(Side::Right, -16 * kick, 74);
}

void BuildReadyClip(AnimationClip& clip) {
    // Both keys hold the same pose, so the looping clip stands still and has no jump where it
    // starts again.
    Avatar::Animate(clip, {{0, AtTheReady()}, {1, AtTheReady()}}, true);
}

// After a shot the arm stays raised for a moment, in case another one follows.
void BuildShot(PlayerHoldableAnimationData& shot) {
    const auto clip = Make<AnimationClip>();
    // The recoil peaks at 0.05 and is gone by 0.2. The arm then stays up until 1 and is lowered by
    // 1.3, ending in the pose that the ready clip holds, so the change back to it isn't visible.
    Avatar::Animate(
        *clip, {{0, Aiming(0)}, {0.05f, Aiming(1)}, {0.2f, Aiming(0)}, {1, Aiming(0)}, {1.3f, AtTheReady()}});
    shot._overrides._variant = DefaultVariants::Once;
    shot._overrides.Add(PlayerClips::HOLDABLE_ONCE, *clip);
}

// Does what all weapons share. Callers still have to set the object template, range, cooldown and
// damage, and add the store tag where it applies.
void ConfigureWeapon(WeaponItem& item, int id, const char* key, const char* name) {
    Configure(item, id, key, name, TagId::Leisure);
    AddTag(item, TagId::Weapon);
    item.DefaultHoldStance.Add(PlayerClips::HOLDABLE_DEFAULT, AssetOf(BuildReadyClip));
    item.States.emplace_back().PlayerAnimation = AssetOf(BuildShot);
}

// --- Models: weapons point along +z, and the hand grips them at the origin ---

// The scale of the finished weapons, which are as large as toys.
constexpr float Size = 1.4f;

SceneNode& AddModel(SceneNode& thing) {
    // This rotation shows the weapon from its side in icons. A held or dropped weapon gets another one.
    thing.Transform().SetLocalEuler({0, -58, 0});
    // Only this child is scaled. The outer object keeps its own scale, so the muzzle and the
    // holdable's measurements don't inherit Size and are multiplied by hand.
    SceneNode& model = thing.AddChild("Model");
    model.Transform().SetLocalScale(Vector3(Size));
    return model;
}

// Makes the object a weapon that fires from the muzzle.
template <class Gun>
Gun& MakeWeapon(SceneNode& thing, const Vector3& muzzle, void (*buildSound)(SimpleAudioEventData&)) {
    // Reaches only the renderers that exist at this moment, inactive ones too. That is why the
    // Shape functions call this after building.Finish(). The shower adds its drops later, so they
    // are left out.
    for (const auto& part : thing.GetAllInChildren<MeshRenderer>(Inactive::Included))
        PrepareStandIns(part->Mesh(), Size);
    auto& gun = thing.Add<Gun>();
    SceneNode& mouth = thing.AddChild("Muzzle");
    // The muzzle is given in model units but hangs on the unscaled object. The pistol's 0.28
    // forward becomes 0.28 * 1.4 = 0.392.
    mouth.Transform().SetLocalPosition(muzzle * Size);
    gun._bulletSpawnPoint = mouth.Transform();
    // Takes the bits of OwnBodyLayer out of the full mask, so shots can hit things on every layer
    // but that one.
    gun._hitMask = {LayerMask::All().Bits & ~LayerMask::Of(OwnBodyLayer).Bits};
    gun._fireSound = Ref(&AssetOf(buildSound));
    return gun;
}

// A frame for lathe shapes around the barrel: its y axis points forward.
Site Barrel(const Site& site, float height) {
    return site.At({0, height, 0}).Tilted({90, 0, 0});
}

void AddHandle(const Site& site, const Color32& color, const Color32& trigger) {
    // The box reaches from 0.085 below the origin to 0.08 above it, so the gripping hand closes
    // around its middle.
    site.Tilted({12, 0, 0}).Box(color, {-0.026f, -0.085f, -0.036f}, {0.026f, 0.08f, 0.034f}, 0.016f);
    site.Tilted({-10, 0, 0}).Box(trigger, {-0.012f, 0.005f, 0.05f}, {0.012f, 0.07f, 0.068f}, 0.008f);
}

// Adds an upright bottle with liquid.
void AddBottle(const Site& site, const Color32& liquid, const Color32& cap, float radius, float height) {
    // Keeps the liquid inside the glass at each height. For the pistol's bottle, with radius 0.052
    // and height 0.13, the liquid is 0.045 wide from the axis and its surface lies at 0.62 * 0.13
    // = 0.081.
    const float inner = radius * 0.86f;
    site.Lathe(liquid, {{0, height * 0.62f}, {inner, height * 0.62f}, {inner, height * 0.62f},
                           {inner, height * 0.2f}, {inner * 0.7f, 0.008f}, {0, 0.008f}});
    site.Panes().Lathe(
        White, {{radius * 0.5f, height}, {radius * 0.9f, height * 0.86f}, {radius, height * 0.7f},
                   {radius, height * 0.2f}, {radius * 0.7f, 0}, {0, 0}});
    site.At({0, height, 0}).Cylinder(cap, radius * 0.62f, -0.01f, 0.03f, 0.01f);
}

void ShapeWaterPistol(SceneNode& pistol) {
    Building building(AddModel(pistol));
    const Site site(building);
    AddHandle(site, DeepSea, Coral);
    const Site barrel = Barrel(site, 0.115f);
    barrel.Lathe(Sea, {{0, 0.2f}, {0.034f, 0.2f}, {0.048f, 0.18f}, {0.054f, 0.1f}, {0.058f, 0},
                          {0.05f, -0.08f}, {0.03f, -0.115f}, {0, -0.12f}});
    barrel.Cylinder(Lemon, 0.058f, 0.125f, 0.15f, 0.008f);
    barrel.Lathe(Lemon, {{0, 0.27f}, {0.012f, 0.27f}, {0.019f, 0.262f}, {0.021f, 0.24f}, {0.032f, 0.2f}});
    // The fin on the back.
    site.Hexahedron(Coral,
        {{{-0.008f, 0.14f, -0.15f}, {0.008f, 0.14f, -0.15f}, {-0.006f, 0.21f, -0.15f},
            {0.006f, 0.21f, -0.15f}, {-0.01f, 0.15f, -0.06f}, {0.01f, 0.15f, -0.06f},
            {-0.006f, 0.175f, -0.1f}, {0.006f, 0.175f, -0.1f}}},
        0.005f);
    AddBottle(site.At({0, 0.16f, 0.01f}), Water, Coral, 0.052f, 0.13f);
    building.Finish();
    // Both vectors belong to the unscaled outer object, hence the factor Size.
    MakeHoldable(pistol, Vector3(0, 0.09f, 0.06f) * Size, Vector3(0.12f, 0.4f, 0.42f) * Size);
    // The muzzle shares the barrel's height of 0.115 and lies just in front of the nozzle, which
    // ends at 0.27. Moving the barrel means moving this point too.
    auto& gun = MakeWeapon<HitscanGun>(pistol, {0, 0.115f, 0.28f}, BuildSquirt);
    gun._bulletTrail = TemplateOf<TrailRenderer>(BuildJet);
    gun._bulletSpeed = 60;
}

void ShapeBubbleBlaster(SceneNode& blaster) {
    constexpr float Ring = 0.09f;
    Building building(AddModel(blaster));
    const Site site(building);
    AddHandle(site, Plum, Lemon);
    const Site barrel = Barrel(site, 0.135f);
    barrel.Lathe(Rose, {{0, 0.2f}, {0.036f, 0.2f}, {0.044f, 0.17f}, {0.05f, 0.12f}, {0.078f, 0.05f},
                           {0.084f, -0.02f}, {0.07f, -0.1f}, {0.04f, -0.14f}, {0, -0.15f}});
    barrel.Cylinder(Mint, 0.087f, -0.03f, 0, 0.01f, 18);
    // The ring from which bubbles come, with a film of soap.
    const Site ring = barrel.At({0, 0.225f, 0});
    // The outline ends at the point where it starts, which closes it into a torus. Its tube
    // reaches 0.018 to either side of Ring, so the opening has a radius of 0.072.
    ring.Lathe(Mint,
        {{Ring, 0.016f}, {Ring + 0.013f, 0.012f}, {Ring + 0.018f, 0}, {Ring + 0.013f, -0.012f},
            {Ring, -0.016f}, {Ring - 0.013f, -0.012f}, {Ring - 0.018f, 0}, {Ring - 0.013f, 0.012f},
            {Ring, 0.016f}},
        20);
    ring.Panes().Lathe(Soap, {{0, 0.004f}, {Ring, 0}}, 20);
    // Three spokes, a third of a turn apart, join the ring to the barrel. They lie 0.012 to 0.03
    // behind the ring's centre at 0.225, which makes them meet the barrel's front end at 0.2.
    for (const float degrees : {0.0f, 120.0f, 240.0f})
        ring.At({0, 0, 0}, degrees).Box(Mint, {-0.007f, -0.03f, 0.03f}, {0.007f, -0.012f, Ring}, 0.005f);
    AddBottle(site.At({0, 0.2f, -0.03f}), Soap, Lemon, 0.058f, 0.13f);
    building.Finish();
    MakeHoldable(blaster, Vector3(0, 0.11f, 0.05f) * Size, Vector3(0.2f, 0.46f, 0.42f) * Size);
    auto& gun = MakeWeapon<HitscanGun>(blaster, {0, 0.135f, 0.25f}, BuildBlub);
    gun._bulletTrail = TemplateOf<TrailRenderer>(BuildBubbles);
    gun._bulletSpeed = 32;
}

void ShapeGardenShower(SceneNode& shower) {
    // Distance of the shower head's face along the barrel. The head, its holes, the muzzle and the
    // drops are all placed from it, so they move together.
    constexpr float Face = 0.56f;
    Building building(AddModel(shower));
    const Site site(building);
    AddHandle(site, Green, Coral);
    const Site barrel = Barrel(site, 0.11f);
    barrel.Lathe(
        Green, {{0, 0.12f}, {0.05f, 0.12f}, {0.058f, 0.1f}, {0.06f, -0.06f}, {0.045f, -0.1f}, {0, -0.11f}});
    barrel.Cylinder(Brass, 0.024f, 0.1f, 0.46f, 0.004f);
    barrel.Cylinder(Lemon, 0.036f, 0.24f, 0.3f, 0.01f);
    // The shower head and its holes.
    barrel.Lathe(Brass,
        {{0.11f, Face}, {0.118f, Face - 0.01f}, {0.112f, Face - 0.03f}, {0.06f, Face - 0.08f},
            {0.024f, Face - 0.12f}},
        20);
    barrel.Lathe(Lemon, {{0, Face + 0.014f}, {0.06f, Face + 0.01f}, {0.11f, Face}}, 20);
    // Spreads holes evenly on a circle: each site is first turned around the barrel's axis and
    // then moved outwards. Six holes are 60 degrees apart; a single one with radius 0 sits in the
    // centre. They are only decoration and don't set the number of shots.
    const auto addHoles = [&](int count, float radius) {
        for (int i = 0; i < count; ++i) {
            const float degrees = 360.0f * static_cast<float>(i) / static_cast<float>(count);
            barrel.At({0, 0, 0}, degrees)
                .At({0, Face + 0.006f, radius})
                .Cylinder(DeepSea, 0.009f, -0.01f, 0.006f, 0.002f, 8);
        }
    };
    addHoles(1, 0);
    addHoles(6, 0.042f);
    addHoles(11, 0.08f);
    // The water tank and a tap.
    AddBottle(site.At({0, 0.165f, -0.02f}), Water, Coral, 0.075f, 0.17f);
    // The tilt lays the cylinder's axis along +x, so the tap sticks out of the side.
    site.At({0.06f, 0.11f, 0.02f}).Tilted({0, 0, -90}).Cylinder(Coral, 0.034f, 0.01f, 0.026f, 0.006f, 6);
    building.Finish();
    MakeHoldable(shower, Vector3(0, 0.11f, 0.2f) * Size, Vector3(0.24f, 0.5f, 0.72f) * Size);
    auto& gun = MakeWeapon<Shotgun>(shower, {0, 0.11f, Face + 0.02f}, BuildGush);
    SceneNode& drops = shower.AddChild("Drops");
    // The same point as the muzzle above. Change both together, or the spray starts beside the
    // place the gun fires from.
    drops.Transform().SetLocalPosition(Vector3(0, 0.11f, Face + 0.02f) * Size);
    gun._bullets = AddPellets(drops);
}

void ShapeBalloonThrower(SceneNode& thrower) {
    Building building(AddModel(thrower));
    const Site site(building);
    AddHandle(site, DeepSea, Lemon);
    const Site barrel = Barrel(site, 0.17f);
    const auto addPart = [&](const Color32& color, float from, float to) {
        barrel.Lathe(color, {{0.098f, to}, {0.098f, from}}, 20);
    };
    constexpr int Stripes = 6;
    // Six bands of 0.09 cover the tube from -0.2 to 0.34, Coral first and White last. The trumpet
    // starts at 0.33 and the back cap at -0.18, so both overlap the tube and leave no gap.
    for (int i = 0; i < Stripes; ++i) {
        const float from = -0.2f + 0.09f * static_cast<float>(i);
        addPart(i % 2 == 0 ? Coral : White, from, from + 0.09f);
    }
    // The muzzle widens like a trumpet; the back is round.
    barrel.Lathe(Sea,
        {{0.07f, 0.1f}, {0.086f, 0.36f}, {0.124f, 0.42f}, {0.138f, 0.425f}, {0.138f, 0.41f}, {0.098f, 0.33f}},
        20);
    barrel.Lathe(Sea, {{0.1f, -0.18f}, {0.104f, -0.2f}, {0.09f, -0.25f}, {0.05f, -0.28f}, {0, -0.285f}}, 20);
    // The next balloon in the muzzle.
    barrel.At({0, 0.35f, 0}).Ellipsoid(Lemon, {0.076f, 0.09f, 0.076f});
    building.Finish();
    MakeHoldable(thrower, Vector3(0, 0.12f, 0.07f) * Size, Vector3(0.28f, 0.44f, 0.72f) * Size);
    // The muzzle at 0.5 lies in front of the lip, which ends at 0.425, so a balloon starts clear
    // of the model.
    MakeWeapon<ProjectileGun>(thrower, {0, 0.17f, 0.5f}, BuildPlop)._bullet =
        TemplateOf<Projectile>(BuildWaterBalloon);
}

}

void BuildWaterPistol(WeaponItem& item) {
    ConfigureWeapon(item, 23, "HoldableWaterPistol", "Water pistol");
    item.ObjectTemplate = {ShapeWaterPistol};
    item.Range = 24;
    item.WeaponCooldown = 350;
    item.Damage = 20;
}

// Weaker per shot than the pistol but faster: in the time of 3850 cooldown units it can fire 35
// times for 280 damage, the pistol 11 times for 220.
void BuildBubbleBlaster(WeaponItem& item) {
    ConfigureWeapon(item, 24, "HoldableBubbleBlaster", "Bubble blaster");
    item.ObjectTemplate = {ShapeBubbleBlaster};
    item.Range = 16;
    item.WeaponCooldown = 110;
    item.Damage = 8;
}

void BuildGardenShower(WeaponItem& item) {
    ConfigureWeapon(item, 25, "HoldableGardenShower", "Garden shower");
    AddTag(item, TagId::StorePack);
    item.ObjectTemplate = {ShapeGardenShower};
    item.Range = 11;
    item.WeaponCooldown = 900;
    item.Damage = 9;
    // This sets the number of shots; the 18 holes modelled in the shower head have no part in it.
    item.NumberOfBullets = 12;
}

void BuildBalloonThrower(WeaponItem& item) {
    ConfigureWeapon(item, 26, "HoldableBalloonThrower", "Balloon thrower");
    AddTag(item, TagId::StorePack);
    item.ObjectTemplate = {ShapeBalloonThrower};
    item.Range = 26;
    item.WeaponCooldown = 1300;
    item.Damage = 50;
}

}
