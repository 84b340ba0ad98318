#include "content/hud/Overlays.h"

#include "content/hud/Columns.h"
#include "content/toolkit/Look.h"
#include "engine/core/Clock.h"
#include "ui/components/FpsOverlayManager.h"
#include "ui/transitions/TransitionEffect.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Transitions::TransitionEffect;

namespace {

constexpr int CoverOrder = 50;
constexpr int CounterOrder = 100;

FadeTween& AddFade(SceneNode& node, float from, float to) {
    auto& fade = node.Add<FadeTween>();
    fade._from = from;
    fade._to = to;
    fade._duration = 0.35f;
    return fade;
}

// Shows the current number of frames per second in its text.
class FrameCounter final : public Component {
public:
    void OnFrame() override {
        const float seconds = Clock::SmoothedFrameDuration();
        if (seconds > 0)
            Get<UiText>()->SetText(fmt::format("{:.0f}", 1 / seconds));
    }
};

}

void BuildCover(SceneNode& cover) {
    AddCanvas(cover, CoverOrder);
    auto& image = AddWidget<UiImage>(cover, "Image");
    image.Rectangle().Fill();
    image.SetColor(Color(Ink).WithAlpha(0));
    auto& effect = image.Node().Add<TransitionEffect>();
    effect._startAnimation = AddFade(image.Node(), 0, 1);
    effect._endAnimation = AddFade(image.Node(), 1, 0);
}

void BuildFrameCounter(SceneNode& counter) {
    AddCanvas(counter, CounterOrder);
    UiImage& plate = AddPlate(ColumnOn(counter, FrameRateColumn), "Plate", Ink);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(110, 56));
    plate.SetTakesPointer(false);
    UiText& text = AddText(plate.Node(), "Number", "", 32, Paper, Alignment::MiddleCenter);
    text.Rectangle().Fill();
    text.Node().Add<FrameCounter>();
    plate.Node().SetActive(false);
    counter.Add<Zimbary::FpsOverlayManager>()._fpsOverlay = plate.Node();
}

}
