#include "content/hud/DeliveryPanel.h"

#include "activities/delivery/hud/DeliveryMinigameHudController.h"
#include "activities/delivery/hud/DeliveryQuitButton.h"
#include "activities/delivery/hud/DeliveryScore.h"
#include "activities/delivery/hud/DeliveryTargetsUI.h"
#include "activities/delivery/hud/DeliveryTimer.h"
#include "audio/AudioService.h"
#include "content/hud/Layouts.h"
#include "content/parcels/Icons.h"
#include "content/parcels/Places.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Look.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Delivery;
using Quenlow::Zimbary::Gameplay::HUD::HUDState;

namespace {

constexpr float Height = 96;
constexpr float IconSize = 68;

ScaleTween& AddPop(SceneNode& node, float from) {
    auto& pop = node.Add<ScaleTween>();
    pop._from = Vector3(from);
    pop._to = Vector3(1);
    pop._duration = 0.45f;
    pop._easing = Easing::OutBack;
    pop._playsWhenEnabled = true;
    return pop;
}

// --- What stands on the plate ---

SceneNode& AddRoom(SceneNode& row, std::string name, float width) {
    SceneNode& node = AddRectangle(row, std::move(name)).Node();
    node.Add<LayoutElement>().SetPreferredSize(Vector2(width, IconSize));
    return node;
}

// A parcel with the number of those that have arrived.
void AddScore(SceneNode& row) {
    SceneNode& node = AddRoom(row, "Score", 118);
    // A ring that spreads from the parcel.
    UiImage& ring = AddDisc(node, "Ring", Leaf);
    ring.Rectangle().Place({0, 0.5f}, Vector2(IconSize + 12), {34, 0});
    ring.SetTakesPointer(false);
    auto& fade = ring.Node().Add<FadeTween>();
    fade._from = 0.9f;
    fade._to = 0;
    fade._duration = 0.7f;
    fade._playsWhenEnabled = true;
    fade.Completed().Subscribe(&fade, [&ring] { ring.Node().SetActive(false); });
    AddPop(ring.Node(), 0.4f);
    ring.Node().SetActive(false);
    auto& parcel = AddWidget<UiImage>(node, "Parcel");
    parcel.SetSprite(Parcels::ParcelIcon());
    parcel.Rectangle().Place({0, 0.5f}, Vector2(IconSize), {34, 0});
    parcel.SetTakesPointer(false);
    SceneNode& counted = AddRectangle(node, "Counted").Node();
    counted.Require<Rectangle>().Place({1, 0.5f}, {44, IconSize}, {-22, 0});
    UiText& text = AddText(counted, "Number", "", 48, Ink, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    auto& score = node.Add<DeliveryScore>();
    score._text = text;
    score._counterUpAnimation = ring.Node();
}

void AddTargets(SceneNode& row) {
    auto& targets = AddWidget<HorizontalLayout>(row, "Targets");
    targets.SetSpacing(10);
    targets.SetChildAlignment(Alignment::MiddleCenter);
    auto& list = targets.Node().Add<DeliveryTargetsUI>();
    for (std::size_t i = 0; i < Parcels::Doors.size(); ++i) {
        DeliveryIconHolder& slot = AddBuildingIcon(targets.Node(), IconSize);
        UiImage& tick = AddDisc(slot.Node(), "Tick", Leaf);
        tick.Rectangle().Place({1, 0}, Vector2(38), {-8, 8});
        tick.SetTakesPointer(false);
        AddText(tick.Node(), "Text", "✓", 28, Paper, Alignment::MiddleCenter).Rectangle().Fill();
        AddPop(tick.Node(), 2.6f);
        tick.Node().SetActive(false);
        slot._doneAnimation = tick.Node();
        list._slots.emplace_back(slot);
    }
}

SceneNode& AddTimer(SceneNode& row) {
    SceneNode& node = AddRoom(row, "Timer", 150);
    UiImage& hurry = AddPlate(node, "Hurry", Warning);
    hurry.Rectangle().Fill();
    hurry.SetTakesPointer(false);
    auto& beat = hurry.Node().Add<FadeTween>();
    beat._from = 0.25f;
    beat._to = 0.75f;
    beat._duration = 0.5f;
    beat._loops = -1;
    beat._swings = true;
    beat._playsWhenEnabled = true;
    hurry.Node().SetActive(false);
    UiText& text = AddText(node, "Time", "", 48, Ink, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    auto& timer = node.Add<DeliveryTimer>();
    timer._text = text;
    timer._timeEndingState = hurry.Node();
    return node;
}

void AddQuit(SceneNode& row) {
    SceneNode& node = AddRoom(row, "Quit", 60);
    UiImage& disc = AddDisc(node, "Give up", Hollow);
    disc.Rectangle().Place({0.5f, 0.5f}, Vector2(56));
    AddText(disc.Node(), "Text", "×", 42, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    disc.Node().Add<DeliveryQuitButton>()._button = GiveWay(disc.Node());
}

// --- The feast ---

// Throws its children up and lets them fall.
class Confetti final : public Tween {
public:
    void OnEnabled() override {
        Tween::OnEnabled();
        Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Get<QLCore::AudioSystem::AudioService>()
            ->PlayAudioEffect(AssetOf(BuildFanfare));
    }

protected:
    void Begin() override {
        Random random(5);
        for (std::size_t i = 0; i < Node().Children().size(); ++i)
            _ways.push_back(
                {random.Range(-980.0f, 980.0f), random.Range(380.0f, 960.0f), random.Range(-700.0f, 700.0f)});
    }

    void Show(float progress) override {
        constexpr float Gravity = 1500;
        for (std::size_t i = 0; i < _ways.size(); ++i) {
            const Vector3& way = _ways[i];
            SceneNode& piece = *Node().Children()[i];
            const float spread = Ease(Easing::OutCubic, std::min(progress * 1.6f, 1.0f));
            piece.Require<Engine::Rectangle>().SetAnchoredPosition(
                {way.x * spread, way.y * spread - Gravity * progress * progress});
            piece.Transform().SetLocalEuler({way.z * progress * 2, 0, way.z * progress});
        }
    }

private:
    // Aside, up, and how it turns.
    std::vector<Vector3> _ways;
};

void AddFeast(SceneNode& hud, DeliveryMinigameHudController& controller) {
    constexpr float Seconds = 3.2f;
    constexpr int Pieces = 70;
    SceneNode& feast = AddRectangle(hud, "Feast").Node();
    feast.Require<Rectangle>().Fill();
    controller._finishCanvasGroup = feast.Add<CanvasGroup>();
    controller._finishCanvasGroup->SetTakesPointer(false);
    SceneNode& confetti = AddRectangle(feast, "Confetti").Node();
    confetti.Require<Rectangle>().Place({0.5f, 0.5f}, Vector2(0));
    for (int i = 0; i < Pieces; ++i) {
        constexpr std::array Colors = {Clay, Leaf, Color32(240, 190, 90), Color32(92, 140, 196), Paper};
        UiImage& piece = AddPlate(confetti, "Piece", Colors[static_cast<std::size_t>(i) % Colors.size()]);
        piece.Rectangle().Place({0.5f, 0.5f}, {16 + static_cast<float>(i % 3) * 6, 24});
    }
    auto& burst = confetti.Add<Confetti>();
    burst._duration = Seconds;
    burst._easing = Easing::Linear;
    burst._playsWhenEnabled = true;

    UiImage& banner = AddPlate(feast, "Banner", Leaf);
    banner.Rectangle().Place({0.5f, 0.5f}, {760, 170}, {0, 120});
    AddPop(banner.Node(), 0.3f);
    UiText& text = AddText(banner.Node(), "Text", "", 64, Paper, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    Translate(text, "DeliveryCompleted");

    auto& fade = feast.Add<FadeTween>();
    fade._from = 1;
    fade._to = 0;
    fade._delay = Seconds - 0.5f;
    fade._duration = 0.5f;
    fade._playsWhenEnabled = true;
    controller._finishAnimation = fade;
    feast.SetActive(false);
}

}

DeliveryIconHolder& AddBuildingIcon(SceneNode& parent, float size) {
    UiImage& plate = AddPlate(parent, "Building", Hollow);
    plate.SetTakesPointer(false);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(size));
    auto& holder = plate.Node().Add<DeliveryIconHolder>();
    for (const Parcels::Door& door : Parcels::Doors) {
        auto& icon = AddWidget<UiImage>(plate.Node(), "Icon");
        icon.SetSprite(Parcels::IconOf(door.Building));
        icon.Rectangle().Fill(7, 7, 7, 7);
        icon.SetTakesPointer(false);
        icon.Node().SetActive(false);
        auto& type = icon.Node().Add<DeliveryIcon>();
        type.Type = door.Building;
        holder._icons.emplace_back(type);
    }
    plate.Node().SetActive(false);
    return holder;
}

HUDState AddDeliveryPanel(SceneNode& clocks, SceneNode& hud) {
    UiImage& plate = AddPlate(clocks, "Round", Paper);
    plate.Rectangle().SetSizeDelta({0, Height});
    SceneNode& panel = plate.Node();
    auto& row = panel.Add<HorizontalLayout>();
    row.SetPadding({22, 16, 14, 14});
    row.SetSpacing(18);
    row.SetChildAlignment(Alignment::MiddleCenter);
    panel.Add<ContentFitter>();
    AddScore(panel);
    AddTargets(panel);
    SceneNode& timer = AddTimer(panel);
    AddQuit(panel);
    AddFeast(hud, panel.Add<DeliveryMinigameHudController>());
    panel.SetActive(false);
    // The timer switches itself off in rounds that have none.
    HUDState state;
    state._objectsToActivate = {timer, panel};
    return state;
}

}
