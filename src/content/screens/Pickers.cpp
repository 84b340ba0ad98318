#include "content/items/AudioItems.h"
#include "content/screens/Screens.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Signs.h"
#include "things/colorpicker/ColorSelectionScreenView.h"
#include "things/music/MusicSelectionScreenView.h"

// The screens on which players choose the colour and the music of their house or vehicle.
namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI;
using ColorPicker::ARoundSlider;
using ColorPicker::CircleSlider;
using ColorPicker::ColorSelectionScreenView;
using ColorPicker::RingSlider;
using Music::CurrentMusicCellView;
using Music::MusicCellView;
using Music::MusicDynamicScrollView;
using Music::MusicSelectionScreenView;

namespace {

// Moves the column to the right edge: the menus that open these screens are at the left.
void MoveToTheRight(SceneNode& column) {
    auto& paper = column.Require<Rectangle>();
    paper.SetPivot({1, 0.5f});
    paper.SetPlace({1, 0}, {1, 1}, {-60, 0}, paper.SizeDelta());
}

// --- Colours ---

constexpr float RingSide = 384;
constexpr float DiscSide = 272;

template <class TSlider>
TSlider& AddRoundSlider(SceneNode& parent, std::string name, float side, float radius) {
    auto& area = AddWidget<UiImage>(parent, std::move(name));
    area.Rectangle().Place({0.5f, 0.5f}, Vector2(side));
    auto& slider = area.Node().Add<TSlider>();
    UiImage& handle = AddDisc(area.Node(), "Handle", Paper);
    handle.Rectangle().Place({0, 0}, Vector2(44));
    AddDisc(handle.Node(), "Color", Color32(255, 255, 255)).Rectangle().Fill(6, 6, 6, 6);
    slider._handleRect = handle.Rectangle();
    slider._radius = radius;
    return slider;
}

Handle<UiImage> ColorOf(const ARoundSlider& slider) {
    return slider._handleRect->Node().FindDescendant("Color")->Get<UiImage>();
}

UiImage& AddPreview(SceneNode& row, std::string name, Ref<Sprite> sign) {
    auto& preview = AddWidget<UiImage>(row, std::move(name));
    preview.SetSprite(std::move(sign));
    preview.SetPreservesAspect(true);
    preview.Rectangle().Place({0.5f, 0.5f}, Vector2(64));
    preview.SetTakesPointer(false);
    return preview;
}

void BuildColorSelection(SceneNode& root) {
    auto& view = root.Add<ColorSelectionScreenView>();
    SceneNode& column = AddColumn(root, "", "");
    MoveToTheRight(column);
    view._title = column.FindDescendant("Title")->Get<UiText>();
    view._title->SetFontSize(38);
    SetLocalizedText(*column.FindDescendant("Text")->Get<UiText>(), "ColorsText");

    SceneNode& wheel = AddRectangle(column, "Wheel").Node();
    wheel.Add<LayoutElement>().SetPreferredSize(Vector2(RingSide));
    // The hues of the ring: red, yellow, green, cyan, blue, magenta.
    view._colorSequence = {{1, 0, 0}, {1, 1, 0}, {0, 1, 0}, {0, 1, 1}, {0, 0, 1}, {1, 0, 1}};
    // The handle moves along the middle of the ring's band.
    auto& ring = AddRoundSlider<RingSlider>(wheel, "Ring", RingSide, 0.445f);
    ring.Node().Require<UiImage>().SetSprite(HueRing());
    view._colorSlider = ring;

    UiImage& hue = AddDisc(wheel, "Hue", Color32(255, 255, 255));
    hue.Rectangle().Place({0.5f, 0.5f}, Vector2(DiscSide));
    auto& shades = AddRoundSlider<CircleSlider>(wheel, "Shades", DiscSide, 0.5f);
    shades.Node().Require<UiImage>().SetSprite(ShadeDisc());
    view._hsvSlider = shades;

    UiImage& plate = AddPlate(column, "Preview", Hollow);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 76));
    view._housePreview = AddPreview(plate.Node(), "House", HouseSign());
    view._vehiclePreview = AddPreview(plate.Node(), "Vehicle", CarSign());

    view._colorPreviews = {hue, ColorOf(ring)};
    view._finalColorPreviews = {ColorOf(shades), plate};

    view._confirmationButton = AddLocalizedButton(column, "Confirm", "ColorsConfirm", Clay);
    view._closeButton = AddCloseButton(root, {1, 1}, {-74, -74});
}

// --- Music ---

// Adds the title of a tune behind a symbol.
UiText& AddTitle(SceneNode& tune, const char* sign, const Color32& signColor, const Color32& color) {
    AddText(tune, "Sign", sign, 40, signColor, Alignment::MiddleCenter)
        .Rectangle()
        .SetPlace({0, 0}, {0, 1}, {44, 0}, {88, 0});
    UiText& title = AddText(tune, "Title", "", 30, color, Alignment::MiddleLeft);
    title.Rectangle().Fill(96, 0, 16, 0);
    return title;
}

void BuildTrack(SceneNode& root) {
    root.SetName("Tune");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& cell = root.Add<MusicCellView>();
    cell._button = MakeTweenButton(root);
    SetSelectionColors(*cell._button, Paper, {240, 190, 160});
    cell._title = AddTitle(root, "♫", Clay, Ink);
}

CurrentMusicCellView& AddCurrentTrack(SceneNode& column) {
    UiImage& plate = AddPlate(column, "Playing", Leaf);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 96));
    auto& cell = plate.Node().Add<CurrentMusicCellView>();
    cell._button = MakeTweenButton(plate.Node());
    cell._title = AddTitle(plate.Node(), "■", Paper, Paper);
    return cell;
}

void BuildMusicSelection(SceneNode& root) {
    auto& view = root.Add<MusicSelectionScreenView>();
    SceneNode& column = AddLocalizedColumn(root, "MusicTitle", "MusicText");
    MoveToTheRight(column);
    view._scrollView =
        AddGrid<MusicDynamicScrollView, MusicCellView>(AddScrollArea(column), BuildTrack, 1, {368, 96});
    view._currentMusicCell = AddCurrentTrack(column);
    view._openCloseButton = AddCloseButton(root, {1, 1}, {-74, -74});
    view._tagFilter = AssetOf(BuildMusicFilter);
}

}

void ConfigureColors(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Colors", BuildColorSelection);
}

void ConfigureMusic(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Music", BuildMusicSelection);
}

}
