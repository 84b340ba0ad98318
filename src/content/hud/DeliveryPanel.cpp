#include "content/hud/DeliveryPanel.h"

#include "activities/delivery/hud/DeliveryMinigameHudController.h"
#include "activities/delivery/hud/DeliveryQuitButton.h"
#include "activities/delivery/hud/DeliveryScore.h"
#include "activities/delivery/hud/DeliveryTargetsUI.h"
#include "activities/delivery/hud/DeliveryTimer.h"
#include "audio/AudioService.h"
#include "content/hud/RoundPanel.h"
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

constexpr float IconSize = 68;

// --- The panel ---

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
        AddPopAnimation(tick.Node(), 2.6f);
        tick.Node().SetActive(false);
        slot._doneAnimation = tick.Node();
        list._slots.emplace_back(slot);
    }
}

// --- The celebration ---

// Throws its children into the air and lets them fall, with a fanfare.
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
    // How far each piece of confetti flies (x sideways, y up) and turns (z).
    std::vector<Vector3> _ways;
};

void AddCelebration(SceneNode& hud, DeliveryMinigameHudController& controller) {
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
    AddPopAnimation(banner.Node(), 0.3f);
    UiText& text = AddText(banner.Node(), "Text", "", 64, Paper, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    SetLocalizedText(text, "DeliveryCompleted");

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

HUDState AddDeliveryPanel(SceneNode& hud) {
    SceneNode& panel = AddTimedRoundPanel(hud, "Round");
    const Counter counter = AddCounter(panel, Parcels::ParcelIcon(), 1);
    auto& score = counter.Node->Add<DeliveryScore>();
    score._text = counter.Number;
    score._counterUpAnimation = counter.Ring;
    AddTargets(panel);
    const Countdown countdown = AddCountdown(panel);
    auto& timer = countdown.Node->Add<DeliveryTimer>();
    timer._text = countdown.Time;
    timer._timeEndingState = countdown.Hurry;
    auto& quit = AddQuitButton(panel);
    quit.Node().Add<DeliveryQuitButton>()._button = quit;
    AddCelebration(hud, panel.Add<DeliveryMinigameHudController>());
    // The timer hides itself in rounds without a time limit.
    HUDState state;
    state._objectsToActivate = {countdown.Node, panel};
    return state;
}

}
