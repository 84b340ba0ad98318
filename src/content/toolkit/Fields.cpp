#include "content/toolkit/Fields.h"

#include "content/toolkit/Look.h"
#include "engine/ui/Controls.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Onboarding::InputFieldWithError;
using Quenlow::Zimbary::Gameplay::UI::TweenToggle;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr float Height = 72;
constexpr float Border = 4;
constexpr float ErrorSize = 24;

// The text beside a tick box: a click on it counts as one on the box.
class TickBoxLabel final : public Component,
                           public IControlLabel,
                           public IPointerClickHandler,
                           public IPointerDownHandler,
                           public IPointerUpHandler {
public:
    Handle<TweenButton> _box;

    SceneNode& Control() const override { return _box->Node(); }

    void OnPointerClick(PointerEvent& event) override { _box->OnPointerClick(event); }

    void OnPointerDown(PointerEvent& event) override { _box->OnPointerDown(event); }

    void OnPointerUp(PointerEvent& event) override { _box->OnPointerUp(event); }
};

}

TextField& AddTextField(SceneNode& parent, std::string name, std::string placeholder) {
    TextField& field = MakeTextField(parent, std::move(name), std::move(placeholder));
    field.Node().Ensure<LayoutElement>().SetPreferredSize(Vector2(400, Height));
    StyleAsPlate(*field.Get<UiImage>(), Hollow);
    // A locked field is opaque, too, so that its red border doesn't show through it.
    Selectable::StateColors colors = field.Colors();
    colors.Disabled = {0.9f, 0.9f, 0.9f};
    field.SetColors(colors);
    field.TextComponent()->SetColor(Ink);
    field.TextComponent()->SetAlignment(Alignment::MiddleLeft);
    auto& hint = field.Placeholder()->Node().Require<UiText>();
    hint.SetColor(Faded);
    hint.SetAlignment(Alignment::MiddleLeft);
    return field;
}

InputFieldWithError& AddField(
    SceneNode& parent, std::string name, std::string placeholder, TextContent content) {
    SceneNode& node = AddRectangle(parent, std::move(name)).Node();
    node.Add<LayoutElement>().SetPreferredSize(Vector2(400, Height + ErrorSize + 10));
    auto& input = node.Add<InputFieldWithError>();
    UiImage& border = AddPlate(node, "Border", Warning);
    border.Rectangle().Fill(-Border, ErrorSize + 10 - Border, -Border, -Border);
    border.SetTakesPointer(false);
    TextField& field = AddTextField(node, "Input", std::move(placeholder));
    field.Rectangle().Fill(0, ErrorSize + 10, 0, 0);
    field.SetContent(content);
    input._inputField = field;
    input._placeholderText = field.Placeholder()->Node().Require<UiText>();
    input._errorBorder = border;
    input._errorText = AddText(node, "Error", "", ErrorSize, Warning, Alignment::LowerLeft);
    input._errorText->Rectangle().Fill(4, 0, 0, 0);
    return input;
}

TweenButton& AddTickBox(SceneNode& parent, std::string name, std::string text) {
    constexpr float Box = 56;
    SceneNode& row = AddRectangle(parent, std::move(name)).Node();
    row.Add<LayoutElement>().SetPreferredSize(Vector2(400, Box));
    UiImage& box = AddPlate(row, "Box", Hollow);
    box.Rectangle().Place({0, 0.5f}, Vector2(Box), {Box / 2, 0});
    // The tick has the colour of the empty box, so it is visible only in a filled one.
    AddText(box.Node(), "Tick", "✓", 40, Hollow, Alignment::MiddleCenter).Rectangle().Fill();
    TweenButton& button = MakeTweenButton(box.Node());
    SetSelectionColors(button, Hollow, Leaf);
    UiText& label = AddText(row, "Text", std::move(text), 28, Ink, Alignment::MiddleLeft);
    label.Rectangle().Fill(Box + 20, 0, 0, 0);
    label.SetTakesPointer(true);
    label.Node().Add<TickBoxLabel>()._box = button;
    return button;
}

TweenToggle& AddToggle(SceneNode& parent, std::string name, std::string text) {
    return AddTickBox(parent, std::move(name), std::move(text)).Node().Add<TweenToggle>();
}

Slider& AddSlider(SceneNode& parent, std::string name) {
    Slider& slider = MakeSlider(parent, std::move(name));
    slider.Node().Ensure<LayoutElement>().SetPreferredSize(Vector2(400, 56));
    for (const auto& [part, color] : {std::pair("Track", Hollow), std::pair("Fill", Clay)}) {
        auto& image = slider.Node().FindDescendant(part)->Require<UiImage>();
        StyleAsPlate(image, color);
        image.Rectangle().SetOffsets(
            {image.Rectangle().OffsetMin().x, 20}, {image.Rectangle().OffsetMax().x, -20});
    }
    auto& knob = slider.HandleRectangle()->Node().Require<UiImage>();
    StyleAsPlate(knob, Clay);
    knob.Rectangle().SetSizeDelta({44, -12});
    return slider;
}

}
