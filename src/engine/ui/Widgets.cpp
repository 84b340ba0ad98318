/*
 * Builds each control as a small tree of rectangles, images and texts, then adds the component
 * that runs it and hands it the parts it has to change. The component comes after its parts
 * because its setters take them by reference. Sizes are fixed defaults, and several insets depend
 * on one another, so they have to be changed together.
 */
#include "engine/ui/Widgets.h"

#include "engine/scene/Scene.h"

namespace Engine {

namespace {

constexpr Color Dark{0.16f, 0.18f, 0.24f};
constexpr Color Bright{0.93f, 0.94f, 0.96f};
constexpr Color Accent{0.25f, 0.55f, 0.95f};
constexpr Color Faint{0.93f, 0.94f, 0.96f, 0.5f};
constexpr float Margin = 12;

UiImage& MakeImage(SceneNode& parent, std::string name, const Color& color) {
    auto& image = AddWidget<UiImage>(parent, std::move(name));
    image.SetColor(color);
    return image;
}

}

Canvas& MakeCanvas(std::string name, const Vector2& resolution) {
    SceneNode& node = NewNode(std::move(name));
    auto& canvas = node.Add<Canvas>();
    node.Add<CanvasScaler>().SetReferenceResolution(resolution);
    // UiEvents looks for hits through the raycasters that are registered with it, so this is what
    // lets the canvas take pointer events.
    node.Add<CanvasRaycaster>();
    return canvas;
}

// Leaves the rectangle's place and size as AddWidget made them. The other functions here fill or
// place it afterwards.
UiText& MakeText(SceneNode& parent, std::string name, std::string text, float size) {
    auto& label = AddWidget<UiText>(parent, std::move(name));
    TextStyle style;
    style.Size = size;
    style.Alignment = Alignment::MiddleLeft;
    label.SetStyle(std::move(style));
    label.SetColor(Bright);
    label.SetText(std::move(text));
    return label;
}

Button& MakeButton(SceneNode& parent, std::string name, std::string text) {
    UiImage& image = MakeImage(parent, std::move(name), Accent);
    image.Rectangle().SetSizeDelta({260, 60});
    UiText& label = MakeText(image.Node(), "Label", std::move(text));
    // Replaces the left alignment that MakeText gives every text.
    label.SetAlignment(Alignment::MiddleCenter);
    label.Rectangle().Fill();
    return image.Node().Add<Button>();
}

Toggle& MakeToggle(SceneNode& parent, std::string name, std::string text) {
    Rectangle& row = AddRectangle(parent, std::move(name));
    row.SetSizeDelta({260, 40});
    UiImage& box = MakeImage(row.Node(), "Box", Dark);
    // With the pivot at its left middle, the box sits flush with the row's left edge.
    box.Rectangle().SetPivot({0, 0.5f});
    box.Rectangle().Place({0, 0.5f}, {40, 40});
    UiImage& mark = MakeImage(box.Node(), "Mark", Accent);
    // Insets of 8 on each side leave a mark of 24 by 24 in the box of 40.
    mark.Rectangle().Fill(8, 8, 8, 8);
    UiText& label = MakeText(row.Node(), "Label", std::move(text));
    // Starts the text at 52: the width of the box and then the margin. A wider box needs a larger
    // inset here.
    label.Rectangle().Fill(40 + Margin);
    // A click on the text counts as well.
    label.SetTakesPointer(true);
    auto& toggle = row.Node().Add<Toggle>();
    // The row has no image of its own, so the box is named as the target graphic.
    toggle.SetTargetGraphic(box);
    toggle.SetMark(mark);
    return toggle;
}

Slider& MakeSlider(SceneNode& parent, std::string name) {
    Rectangle& row = AddRectangle(parent, std::move(name));
    row.SetSizeDelta({260, 40});
    UiImage& track = MakeImage(row.Node(), "Track", Dark);
    track.Rectangle().Fill(0, 14, 0, 14);
    // The handle moves within this narrower rectangle, so that it does not reach beyond the ends of the
    // track.
    Rectangle& room = AddRectangle(row.Node(), "Room");
    // The inset is half the handle's width of 20, which leaves 240 of 260 units for its middle to
    // travel. Changing the handle's width means changing this and the fill's inset too.
    room.Fill(10, 0, 10, 0);
    UiImage& fill = MakeImage(room.Node(), "Fill", Accent);
    // The negative inset takes the fill back over the room's left inset, so that it begins where
    // the track does. The 14 matches the track, leaving both 12 high.
    fill.Rectangle().Fill(-10, 14, 0, 14);
    UiImage& handle = MakeImage(room.Node(), "Handle", Bright);
    handle.Rectangle().SetSizeDelta({20, 0});
    auto& slider = row.Node().Add<Slider>();
    slider.SetTargetGraphic(handle);
    slider.SetFillRectangle(fill.Rectangle());
    slider.SetHandleRectangle(handle.Rectangle());
    return slider;
}

TextField& MakeTextField(SceneNode& parent, std::string name, std::string placeholder) {
    UiImage& image = MakeImage(parent, std::move(name), Dark);
    image.Rectangle().SetSizeDelta({360, 60});
    Rectangle& window = AddRectangle(image.Node(), "Window");
    window.Fill(Margin, 0, Margin, 0);
    // The mask is on the inner window and not on the image, so long text is cut at the margins,
    // 336 units apart, and not at the edge of the field.
    window.Node().Add<Mask>();
    UiText& hint = MakeText(window.Node(), "Placeholder", std::move(placeholder));
    hint.SetColor(Faint);
    hint.Rectangle().Fill();
    UiText& text = MakeText(window.Node(), "Text", "");
    text.Rectangle().Fill();
    auto& field = image.Node().Add<TextField>();
    field.SetTextComponent(text);
    field.SetPlaceholder(hint);
    return field;
}

DropDown& MakeDropDown(SceneNode& parent, std::string name, std::vector<std::string> options) {
    UiImage& image = MakeImage(parent, std::move(name), Dark);
    image.Rectangle().SetSizeDelta({260, 60});
    UiText& caption = MakeText(image.Node(), "Caption", "");
    // The right inset equals the arrow's width of 40, so the caption ends where the arrow begins.
    caption.Rectangle().Fill(Margin, 0, 40, 0);
    UiText& arrow = MakeText(image.Node(), "Arrow", "▾");
    arrow.Rectangle().SetPivot({1, 0.5f});
    arrow.Rectangle().Place({1, 0.5f}, {40, 60});
    arrow.SetAlignment(Alignment::MiddleCenter);
    auto& dropDown = image.Node().Add<DropDown>();
    dropDown.SetCaption(caption);
    dropDown.SetOptions(std::move(options));
    return dropDown;
}

ScrollArea& MakeScrollArea(SceneNode& parent, std::string name) {
    UiImage& image = MakeImage(parent, std::move(name), Dark);
    image.Rectangle().SetSizeDelta({360, 300});
    image.Node().Add<Mask>();
    Rectangle& content = AddRectangle(image.Node(), "Content");
    // A pivot at the upper left keeps the top in place when the height changes, so added rows
    // extend the content downwards.
    content.SetPivot({0, 1});
    // Stretches the content along the window's upper edge. The width follows the window, and the
    // height is left to the fitter below.
    content.SetPlace({0, 1}, {1, 1}, {}, {});
    auto& rows = content.Node().Add<VerticalLayout>();
    rows.SetExpands(true, false);
    // Fits the height only, since the width already comes from the stretched place.
    content.Node().Add<ContentFitter>().SetFits(false, true);
    auto& area = image.Node().Add<ScrollArea>();
    area.SetContent(content);
    // The content is as wide as the window, so there is nothing to scroll sideways.
    area.SetHorizontal(false);
    return area;
}

}
