#include "content/hud/WeaponDisplay.h"

#include "activities/shooter/hud/AimCrossHair.h"
#include "activities/shooter/hud/LocalPlayerHealthBarHUD.h"
#include "activities/shooter/hud/ShooterHitAnimationController.h"
#include "activities/shooter/ui/ShooterMinigameHotbarView.h"
#include "content/hud/Columns.h"
#include "content/hud/HuntIcons.h"
#include "content/hud/RoundPanel.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Signs.h"
#include "engine/scene/Template.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter::HUD;
using namespace Shooter::UI;

namespace {

// --- Aiming ---

UiImage& AddRing(SceneNode& parent, const Color& color, float size) {
    auto& ring = AddWidget<UiImage>(parent, "Ring");
    ring.SetSprite(ThumbRing());
    ring.SetColor(color);
    ring.Rectangle().Place({0.5f, 0.5f}, Vector2(size));
    ring.SetTakesPointer(false);
    return ring;
}

// Adds the cross hair: a light dot in a ring with a dark rim, visible on any background. Four marks close in
// on a target that can be hit.
void AddCrossHair(SceneNode& display) {
    constexpr float Size = 72;
    SceneNode& node = AddRectangle(display, "Cross hair").Node();
    node.Require<Rectangle>().Place({0.5f, 0.5f}, Vector2(Size));
    AddRing(node, Color(Ink).WithAlpha(0.5f), Size + 3);
    AddRing(node, Color(Paper), Size);
    for (const auto& [color, size] : {std::pair(Ink, 12.0f), {Paper, 8.0f}}) {
        UiImage& dot = AddDisc(node, "Dot", color);
        dot.Rectangle().Place({0.5f, 0.5f}, Vector2(size));
        dot.SetTakesPointer(false);
    }

    SceneNode& lock = AddRectangle(node, "Lock").Node();
    lock.Require<Rectangle>().Place({0.5f, 0.5f}, Vector2(Size));
    for (const Vector2& way : {Vector2(1, 0), Vector2(-1, 0), Vector2(0, 1), Vector2(0, -1)}) {
        const Vector2 size = glm::abs(way) * 16.0f + 10.0f;
        UiImage& rim = AddPlate(lock, "Mark", Paper);
        rim.Rectangle().Place({0.5f, 0.5f}, size + 6.0f, way * (Size / 2));
        rim.SetTakesPointer(false);
        UiImage& mark = AddPlate(rim.Node(), "Colour", Clay);
        mark.Rectangle().Fill(3, 3, 3, 3);
        mark.SetTakesPointer(false);
    }
    AddPopAnimation(lock, 1.7f);
    lock.SetActive(false);
    node.Add<AimCrossHair>()._lockAnimation = lock;
}

// --- Health ---

void AddIcon(SceneNode& parent, Ref<Sprite> picture, float size) {
    auto& icon = AddWidget<UiImage>(parent, "Icon");
    icon.SetSprite(std::move(picture));
    icon.Rectangle().Place({0.5f, 0.5f}, Vector2(size));
    icon.SetTakesPointer(false);
}

void AddHealth(SceneNode& display) {
    constexpr Vector2 Size(360, 56);
    UiImage& plate = AddPlate(ColumnOn(display, HealthColumn), "Health", Paper);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Size);
    plate.SetTakesPointer(false);
    SceneNode& low = AddWarningGlow(plate.Node());
    UiImage& heart = AddDisc(plate.Node(), "Heart", Paper);
    heart.Rectangle().Place({0, 0.5f}, Vector2(48), {34, 0});
    heart.SetTakesPointer(false);
    AddIcon(heart.Node(), HeartIcon(), 34);
    const float length = Size.x - 92;
    Slider& bar = AddMeter(plate.Node(), Leaf, {length, 26}, {68 + length / 2, 0});
    // The sign of an active protection, beside the bar.
    UiImage& armor = AddPlate(plate.Node(), "Protection", Paper);
    armor.Rectangle().Place({0, 0.5f}, {72, Size.y}, {-48, 0});
    armor.SetTakesPointer(false);
    AddIcon(armor.Node(), UmbrellaIcon(), 42);
    armor.Node().SetActive(false);
    auto& health = plate.Node().Add<LocalPlayerHealthBarHUD>();
    health._slider = bar;
    health._lowHealthState = low;
    health._armorPowerUpEffect = armor.Node();
}

// Adds the effect of a hit: the edges of the screen flash.
void AddHitFlash(SceneNode& layout) {
    SceneNode& node = AddRectangle(layout, "Blow").Node();
    node.Require<Rectangle>().Fill();
    auto& edges = AddWidget<UiImage>(node, "Edges");
    edges.SetSprite(Vignette());
    edges.SetColor(Color32(236, 120, 120));
    edges.Rectangle().Fill();
    edges.SetTakesPointer(false);
    auto& fade = edges.Node().Add<FadeTween>();
    fade._from = 0.75f;
    fade._to = 0;
    fade._duration = 0.5f;
    fade._playsWhenEnabled = true;
    fade.Completed().Subscribe(&fade, [&edges] { edges.Node().SetActive(false); });
    edges.Node().SetActive(false);
    node.Add<ShooterHitAnimationController>()._shooterAnimationController = edges.Node();
}

// --- The hot bar ---

void BuildItem(SceneNode& root) {
    UiImage& plate = root.Add<UiImage>();
    StyleAsPlate(plate, Paper);
    root.Add<LayoutElement>().SetPreferredSize(ButtonSize(84));
    auto& view = root.Add<QuickAccessItemView>();
    view._button = MakeTweenButton(root);
    SetSelectionColors(*view._button, Paper, {240, 190, 160});
    view._thumbnail = AddThumbnail(root);
    view._thumbnail->_thumbnailImage->Rectangle().Fill(8, 8, 8, 8);
}

void AddWeapons(SceneNode& display) {
    auto& row = AddWidget<HorizontalLayout>(ColumnOn(display, HotBarColumn), "Weapons");
    row.SetSpacing(12);
    auto& bar = row.Node().Add<ShooterMinigameHotbarView>();
    bar._itemTemplate = TemplateOf<QuickAccessItemView>(BuildItem);
    bar._root = row.Node();
    for (const char* const tag : {TagSystem::TagId::Weapon, TagSystem::TagId::ShooterOutfit})
        bar._shooterItemTags.push_back(TagSystem::TagListing::GetById(tag));
}

}

SceneNode& AddWeaponDisplay(SceneNode& layout) {
    AddHitFlash(layout);
    SceneNode& display = AddRectangle(layout, "Armed").Node();
    display.Require<Rectangle>().Fill();
    AddCrossHair(display);
    AddHealth(display);
    AddWeapons(display);
    display.SetActive(false);
    return display;
}

}
