#include "content/ads/AdScreen.h"

#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/Widgets.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr float Edge = 84;
constexpr Vector2 CrossPlace(-Edge, -Edge);

}

SceneNode& OpenOverGame(BuildFunction build) {
    SceneNode& root = Copy(TemplateOf(build));
    Part<Scenes>().Keep(root);
    return root;
}

TweenButton& AddSilentCloseButton(SceneNode& parent, std::string name) {
    UiImage& disc = AddDisc(parent, std::move(name), Clay);
    disc.Rectangle().Place({1, 1}, Vector2(84), CrossPlace);
    AddText(disc.Node(), "Text", "×", 60, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return disc.Node().Add<TweenButton>();
}

void AdScreen::OnCreated() {
    _cross->OnClick().Subscribe(this, [this] { _closed.Raise(); });
    _picture->Get<Button>()->Clicked().Subscribe(this, [this] { _clicked.Raise(); });
    _player->Ended().Subscribe(this, [this] {
        if (!std::exchange(_hasEnded, true))
            _watched.Raise();
    });
    Part<Input>().Applied().Subscribe(this, &AdScreen::OnInput);
    _player->PrepareCompleted().Subscribe(this, [this] {
        _picture->SetTexture(_player->Texture());
        _picture->SetAlpha(1);
    });
}

void AdScreen::OnInput(const InputEvent& event) {
    const auto isBack = [&] { return std::ranges::count(event.Control->Usages(), "Back") > 0; };
    if (event.Control && event.Control->IsPressed() && isBack() && _cross->IsOn())
        _closed.Raise();
}

void AdScreen::Play(const Advert& advert, bool isRewarded) {
    const Ref<VideoClip> clip(&AssetOf(advert.Clip));
    _isRewarded = isRewarded;
    _countdown = isRewarded ? clip->Length() : SecondsWithoutCross;
    _line->SetText(Localized(advert.Line));
    _cross->Node().SetActive(isRewarded);
    if (isRewarded)
        _ring->Rectangle().SetAnchoredPosition(CrossPlace - Vector2(108, 0));
    _player->SetClip(clip);
    // Rewarded videos end; other ads loop until they are closed.
    _player->SetLooping(!isRewarded);
    _player->Play();
}

void AdScreen::SetPaused(bool isPaused) {
    _isPaused = isPaused;
    if (isPaused)
        _player->Pause();
    else if (!_hasEnded || !_isRewarded)
        _player->Play();
}

void AdScreen::OnFrame() {
    FillScreen();
    // The countdown to a reward follows the clip. Other ads can be closed even if their clip can't be played.
    if (_isPaused || (_isRewarded && !_player->IsPrepared()))
        return;
    _counted += Clock::FrameDuration();
    const float left = std::max(_countdown - _counted, 0.0f);
    _ring->SetFillAmount(left / _countdown);
    _seconds->SetText(std::to_string(static_cast<int>(std::ceil(left))));
    if (left > 0)
        return;
    _ring->Node().SetActive(false);
    _cross->Node().SetActive(true);
}

// Fills the screen without distorting the picture: what is too much is cut off at the edges.
void AdScreen::FillScreen() {
    if (!_picture->Texture())
        return;
    const Vector2 screen = _picture->Rectangle().Size();
    const Vector2 clip = _picture->Texture()->Size();
    const Vector2 seen = screen / clip / std::max(screen.x / clip.x, screen.y / clip.y);
    _picture->SetCoordinates({(1 - seen.x) / 2, (1 - seen.y) / 2, seen.x, seen.y});
}

void BuildAdScreen(SceneNode& root) {
    root.SetName("Ad");
    AddCanvas(root, AdOrder);
    root.Add<CanvasRaycaster>();
    root.Add<GameCover>();
    auto& ground = AddWidget<UiImage>(root, "Ground");
    ground.Rectangle().Fill();
    ground.SetColor(Ink);

    auto& screen = root.Add<AdScreen>();
    screen._player = root.Add<VideoPlayer>();
    screen._picture = AddWidget<RawImage>(root, "Picture");
    screen._picture->Rectangle().Fill();
    // Until the clip is ready, the dark ground is seen.
    screen._picture->SetAlpha(0);
    screen._picture->Node().Add<Button>();

    UiImage& tag = AddPlate(root, "Tag", Paper);
    tag.Rectangle().Place({0, 1}, {272, 52}, {40 + 136, -Edge});
    tag.SetTakesPointer(false);
    AddText(tag.Node(), "Text", Localized("AdTest"), 26, Faded, Alignment::MiddleCenter).Rectangle().Fill();

    UiImage& plate = AddPlate(root, "Line", Paper);
    plate.Rectangle().Place({0.5f, 0}, {980, 108}, {0, 110});
    plate.SetTakesPointer(false);
    screen._line = AddText(plate.Node(), "Text", "", 42, Ink, Alignment::MiddleCenter);
    screen._line->Rectangle().Fill();

    UiImage& ring = AddDisc(root, "Ring", Paper);
    ring.Rectangle().Place({1, 1}, Vector2(84), CrossPlace);
    ring.SetFill(FillMethod::Radial, FillOrigin::Top);
    ring.SetTakesPointer(false);
    UiImage& hole = AddDisc(ring.Node(), "Hole", Ink);
    hole.Rectangle().Fill(9, 9, 9, 9);
    hole.SetTakesPointer(false);
    screen._ring = ring;
    screen._seconds = AddText(ring.Node(), "Text", "", 36, Paper, Alignment::MiddleCenter);
    screen._seconds->Rectangle().Fill();

    screen._cross = AddSilentCloseButton(root, "Close ad");
    if (Part<DeviceInfo>().IsPhone())
        return;
    // The cross can't be selected by keys, so its own key stands below it.
    UiImage& key = AddPlate(screen._cross->Node(), "Key", Paper);
    key.Rectangle().Place({0.5f, 0}, {72, 38}, {0, -29});
    key.SetTakesPointer(false);
    AddText(key.Node(), "Name", "Esc", 24, Ink, Alignment::MiddleCenter).Rectangle().Fill();
}

}
