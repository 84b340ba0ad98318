#include "content/toolkit/Look.h"

#include "content/sounds/Sounds.h"
#include "content/toolkit/Letters.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "ui/audio/ButtonAudioTrigger.h"
#include "ui/localization/LocalizeText.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Audio::TweenButtonAudioTrigger;
using Quenlow::Zimbary::Gameplay::UI::Thumbnails::ThumbnailController;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr int Radius = 24;
constexpr int LargeRadius = 128;

Ref<Texture> DrawDisc(int radius) {
    Image image(2 * radius, 2 * radius);
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            const float distance = glm::length(Vector2(x, y) + 0.5f - static_cast<float>(radius));
            const float alpha = Clamp01(static_cast<float>(radius) + 0.5f - distance);
            image.At(x, y) = Color32(255, 255, 255, static_cast<std::uint8_t>(alpha * 255));
        }
    }
    return Make<Texture>(std::move(image));
}

// White disc sprites. The small one is sliced, so that its quarters become the round corners of plates of any
// size.
struct Discs {
    static constexpr SpriteBorder Border{Radius, Radius, Radius, Radius};

    const Ref<Sprite> Small =
        Make<Sprite>(DrawDisc(Radius), Rect(0, 0, 2 * Radius, 2 * Radius), Sprite::Center, 100.0f, Border);
    const Ref<Sprite> Large =
        Make<Sprite>(DrawDisc(LargeRadius), Rect(0, 0, 2 * LargeRadius, 2 * LargeRadius));
};

}

void AddCanvas(SceneNode& node, int order) {
    node.Add<Canvas>().SetSortOrder(order);
    auto& scaler = node.Add<CanvasScaler>();
    scaler.SetReferenceResolution({1920, 1080});
    scaler.SetMatch(0.5f);
}

void StyleAsPlate(UiImage& image, const Color32& color) {
    image.SetSprite(Part<Discs>().Small);
    image.SetColor(color);
}

UiImage& AddPlate(SceneNode& parent, std::string name, const Color32& color) {
    auto& plate = AddWidget<UiImage>(parent, std::move(name));
    StyleAsPlate(plate, color);
    return plate;
}

UiImage& AddDisc(SceneNode& parent, std::string name, const Color32& color) {
    auto& disc = AddWidget<UiImage>(parent, std::move(name));
    disc.SetSprite(Part<Discs>().Large);
    disc.SetColor(color);
    return disc;
}

UiText& AddText(SceneNode& parent, std::string name, std::string text, float size, const Color32& color,
    Alignment alignment) {
    UiText& label = MakeText(parent, std::move(name), std::move(text), ReadableFontSize(size));
    label.SetColor(color);
    label.SetAlignment(alignment);
    return label;
}

ThumbnailController& AddThumbnail(SceneNode& parent) {
    auto& picture = AddWidget<UiImage>(parent, "Picture");
    picture.Rectangle().Fill();
    picture.SetColor(Color::Clear);
    picture.SetPreservesAspect(true);
    picture.SetTakesPointer(false);
    auto& thumbnail = picture.Node().Add<ThumbnailController>();
    thumbnail._thumbnailImage = picture;
    return thumbnail;
}

TweenButton& MakeTweenButton(SceneNode& node) {
    auto& pressed = node.Add<ScaleTween>();
    pressed._from = Vector3(1);
    pressed._to = Vector3(0.94f);
    pressed._duration = 0.08f;
    auto& button = node.Add<TweenButton>();
    button._stateAnimations.Set(TweenButton::State::Pressed, pressed);
    auto& click = node.Add<TweenButtonAudioTrigger>();
    click._button = button;
    click._audioData = Ref(&AssetOf(BuildClick));
    return button;
}

TweenButton& AddButton(SceneNode& parent, std::string name, std::string text, const Color32& color,
    std::function<void()> onClick) {
    UiImage& plate = AddPlate(parent, std::move(name), color);
    plate.Rectangle().SetSizeDelta({400, 84});
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 84));
    UiText& label = AddText(plate.Node(), "Text", std::move(text), 32, Paper, Alignment::MiddleCenter);
    label.Rectangle().Fill(12, 4, 12, 4);
    FitLetters(label);
    auto& button = MakeTweenButton(plate.Node());
    const Color from(color);
    ColorTween& disabled = AddColorTween(plate.Node(), Lerp(from, Color(Paper), 0.6f));
    disabled._from = {from.R, from.G, from.B, from.A};
    disabled._duration = 0.15f;
    button._stateAnimations.Set(TweenButton::State::Disabled, disabled);
    if (onClick)
        button.OnClick().Subscribe(std::move(onClick));
    return button;
}

void SizeToText(TweenButton& button) {
    button.Node().Require<LayoutElement>().SetPreferredSize({});
    auto& inside = button.Node().Add<HorizontalLayout>();
    inside.SetPadding({22, 22, 0, 0});
    inside.SetExpands(false, true);
    inside.SetChildAlignment(Alignment::MiddleCenter);
    button.Node().FindDescendant("Text")->Get<UiText>()->SetWraps(false);
}

TweenButton& AddCloseButton(SceneNode& parent, const Vector2& corner, const Vector2& place) {
    UiImage& disc = AddDisc(parent, "Close", Clay);
    disc.Rectangle().Place(corner, Vector2(72), place);
    AddText(disc.Node(), "Text", "×", 52, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    WidenForThumbs(disc.Node(), 20);
    return MakeTweenButton(disc.Node());
}

ColorTween& AddColorTween(SceneNode& image, const Color& to) {
    auto& tween = image.Add<ColorTween>();
    tween._to = {to.R, to.G, to.B, to.A};
    return tween;
}

void SetSelectionColors(TweenButton& button, const Color32& usual, const Color32& selected) {
    const auto add = [&](TweenButton::State state, const Color32& color) {
        ColorTween& tween = AddColorTween(button.Node(), color);
        tween._duration = 0.15f;
        button._stateAnimations.Set(state, tween);
    };
    add(TweenButton::State::Normal, usual);
    add(TweenButton::State::Selected, selected);
}

ScrollArea& AddScrollArea(SceneNode& column) {
    UiImage& hollow = AddPlate(column, "Hollow", Hollow);
    hollow.Node().Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    // The transparent image takes pointer events between the cells, too.
    auto& window = AddWidget<UiImage>(hollow, "Window");
    window.SetColor(Color::Clear);
    window.Rectangle().Fill(16, 16, 16, 16);
    window.Node().Add<Mask>();
    Rectangle& content = AddRectangle(window.Node(), "Content");
    content.SetPivot({0, 1});
    content.SetPlace({0, 1}, {1, 1}, {}, {});
    auto& area = window.Node().Add<ScrollArea>();
    area.SetContent(content);
    area.SetHorizontal(false);
    return area;
}

SceneNode& AddColumn(SceneNode& screen, std::string title, std::string text) {
    screen.Ensure<Rectangle>().Fill();
    UiImage& paper = AddPlate(screen, "Column", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().SetPlace({0, 0}, {0, 1}, {60, 0}, {520, -120});
    SceneNode& column = paper.Node();
    auto& layout = column.Add<VerticalLayout>();
    layout.SetPadding({60, 60, 60, 60});
    layout.SetSpacing(24);
    layout.SetExpands(true, false);
    AddText(column, "Title", std::move(title), 60).SetBold(true);
    AddText(column, "Text", std::move(text), 28, Faded);
    return column;
}

SceneNode& AddTouchArea(SceneNode& parent, std::string name) {
    auto& area = AddWidget<UiImage>(parent, std::move(name));
    area.Rectangle().Fill();
    area.SetColor(Color(1, 1, 1, 0));
    return area.Node();
}

void WidenForThumbs(SceneNode& button, float edge) {
    if (!Part<DeviceInfo>().IsPhone())
        return;
    SceneNode& area = AddTouchArea(button, "Edge");
    area.Require<Rectangle>().Fill(-edge, -edge, -edge, -edge);
    // The button may arrange its text.
    area.Add<LayoutElement>().SetIgnoresLayout(true);
}

void SetLocalizedText(UiText& text, std::string key) {
    text.Node().Add<Quenlow::Zimbary::Localization::LocalizeUiText>()._localizationFields = {
        {text, {std::move(key), ""}, {}}};
}

TweenButton& AddLocalizedButton(SceneNode& parent, std::string name, std::string key, const Color32& color) {
    auto& button = AddButton(parent, std::move(name), "", color);
    SetLocalizedText(*button.GetInChildren<UiText>(Inactive::Included), std::move(key));
    return button;
}

SceneNode& AddLocalizedColumn(SceneNode& screen, std::string titleKey, std::string textKey) {
    SceneNode& column = AddColumn(screen, "", "");
    SetLocalizedText(*column.FindDescendant("Title")->Get<UiText>(), std::move(titleKey));
    SetLocalizedText(*column.FindDescendant("Text")->Get<UiText>(), std::move(textKey));
    return column;
}

SceneNode& AddNotificationBadge(SceneNode& button) {
    UiImage& ball = AddDisc(button, "Badge", Paper);
    ball.Rectangle().Place({1, 1}, Vector2(30), {-6, -6});
    ball.SetTakesPointer(false);
    ball.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    AddDisc(ball.Node(), "Dot", Warning).Rectangle().Fill(5, 5, 5, 5);
    ball.Node().SetActive(false);
    return ball.Node();
}

}
