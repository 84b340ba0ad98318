#include "content/hud/RoundPanel.h"

#include "content/hud/Columns.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float RoomHeight = 68;

SceneNode& AddRoom(SceneNode& row, std::string name, float width) {
    SceneNode& node = AddRectangle(row, std::move(name)).Node();
    node.Add<LayoutElement>().SetPreferredSize(Vector2(width, RoomHeight));
    return node;
}

}

SceneNode& AddTimedRoundPanel(SceneNode& hud, std::string name) {
    UiImage& plate = AddPlate(ColumnOn(hud, ClocksColumn), std::move(name), Paper);
    auto& row = plate.Node().Add<HorizontalLayout>();
    row.SetPadding({22, 16, 14, 14});
    row.SetSpacing(18);
    row.SetChildAlignment(Alignment::MiddleCenter);
    plate.Node().SetActive(false);
    return plate.Node();
}

Counter AddCounter(SceneNode& plate, Ref<Sprite> picture, int digits) {
    const float width = 14 + 30 * static_cast<float>(digits);
    SceneNode& node = AddRoom(plate, "Score", RoomHeight + 6 + width);
    UiImage& ring = AddDisc(node, "Ring", Leaf);
    ring.Rectangle().Place({0, 0.5f}, Vector2(RoomHeight + 12), {34, 0});
    ring.SetTakesPointer(false);
    auto& fade = ring.Node().Add<FadeTween>();
    fade._from = 0.9f;
    fade._to = 0;
    fade._duration = 0.7f;
    fade._playsWhenEnabled = true;
    fade.Completed().Subscribe(&fade, [&ring] { ring.Node().SetActive(false); });
    AddPopAnimation(ring.Node(), 0.4f);
    ring.Node().SetActive(false);
    auto& image = AddWidget<UiImage>(node, "Picture");
    image.SetSprite(std::move(picture));
    image.Rectangle().Place({0, 0.5f}, Vector2(RoomHeight), {34, 0});
    image.SetTakesPointer(false);
    SceneNode& counted = AddRectangle(node, "Counted").Node();
    counted.Require<Rectangle>().Place({1, 0.5f}, {width, RoomHeight}, {-width / 2, 0});
    UiText& text = AddText(counted, "Number", "", 48, Ink, Alignment::MiddleCenter);
    text.SetBold(true);
    text.Rectangle().Fill();
    return {node, text, ring.Node()};
}

Countdown AddCountdown(SceneNode& plate) {
    SceneNode& node = AddRoom(plate, "Timer", 168);
    SceneNode& hurry = AddWarningGlow(node);
    UiText& text = AddText(node, "Time", "", 48, Ink, Alignment::MiddleCenter);
    text.SetBold(true);
    text.SetWraps(false);
    text.Rectangle().Fill();
    return {node, text, hurry};
}

Quenlow::Zimbary::Tools::TweenButton& AddQuitButton(SceneNode& plate) {
    SceneNode& node = AddRoom(plate, "Quit", 60);
    UiImage& disc = AddDisc(node, "Give up", Hollow);
    disc.Rectangle().Place({0.5f, 0.5f}, Vector2(56));
    AddText(disc.Node(), "Text", "×", 42, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    WidenForThumbs(disc.Node(), 28);
    return MakeTweenButton(disc.Node());
}

SceneNode& AddWarningGlow(SceneNode& parent) {
    UiImage& glow = AddPlate(parent, "Hurry", Warning);
    glow.Rectangle().Fill();
    glow.SetTakesPointer(false);
    auto& beat = glow.Node().Add<FadeTween>();
    beat._from = 0.25f;
    beat._to = 0.75f;
    beat._duration = 0.5f;
    beat._loops = -1;
    beat._alternates = true;
    beat._playsWhenEnabled = true;
    glow.Node().SetActive(false);
    return glow.Node();
}

Slider& AddMeter(SceneNode& parent, const Color32& color, const Vector2& size, const Vector2& place) {
    // The corners of a plate are fully round only from this height on. So a larger plate is scaled down.
    constexpr float RoundHeight = 48;
    const float scale = size.y / RoundHeight;
    UiImage& track = AddPlate(parent, "Bar", Hollow);
    track.Rectangle().Place({0, 0.5f}, size / scale, place);
    track.Transform().SetLocalScale(Vector3(scale));
    track.SetTakesPointer(false);
    UiImage& fill = AddPlate(track.Node(), "Fill", color);
    fill.Rectangle().Fill();
    fill.SetTakesPointer(false);
    auto& slider = track.Node().Add<Slider>();
    slider.SetFillRectangle(fill.Rectangle());
    return slider;
}

void AddPopAnimation(SceneNode& node, float from) {
    auto& pop = node.Add<ScaleTween>();
    pop._from = Vector3(from);
    pop._to = Vector3(1);
    pop._duration = 0.45f;
    pop._easing = Easing::OutBack;
    pop._playsWhenEnabled = true;
}

}
