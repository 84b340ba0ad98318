#include "content/hud/PropertyMenus.h"

#include "content/hud/Columns.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Signs.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "things/contextualmenu/ContextualMenuController.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu;
using Quenlow::Zimbary::Gameplay::UI::TweenToggle;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

struct Sizes {
    float Button = 80;
    float Item = 72;
    float Spacing = 10;
    float Padding = 8;
};

// Fingers need larger buttons.
Sizes SizesForDevice() {
    return Part<DeviceInfo>().IsPhone() ? Sizes{110, 110, 12, 0} : Sizes();
}

UiImage& AddSign(SceneNode& button, Ref<Sprite> picture) {
    auto& sign = AddWidget<UiImage>(button, "Sign");
    sign.Rectangle().Fill(16, 16, 16, 16);
    sign.SetSprite(std::move(picture));
    sign.SetTakesPointer(false);
    return sign;
}

SceneNode& AddItem(SceneNode& row, std::string name) {
    UiImage& disc = AddDisc(row, std::move(name), Paper);
    disc.Node().Add<LayoutElement>().SetPreferredSize(Vector2(SizesForDevice().Item));
    return disc.Node();
}

TweenButton& AddItem(SceneNode& row, std::string name, Ref<Sprite> picture) {
    SceneNode& item = AddItem(row, std::move(name));
    AddSign(item, std::move(picture));
    return MakeTweenButton(item);
}

TweenButton& AddItem(SceneNode& row, std::string name, std::string sign, const Color32& color) {
    SceneNode& item = AddItem(row, std::move(name));
    const float size = SizesForDevice().Item * 0.55f;
    AddText(item, "Sign", std::move(sign), size, color, Alignment::MiddleCenter).Rectangle().Fill();
    return MakeTweenButton(item);
}

// Adds the row of actions that expands to the right of the button.
SceneNode& AddRow(SceneNode& corner) {
    UiImage& plate = AddPlate(corner, "Row", Hollow);
    plate.Rectangle().SetPivot({0, 0.5f});
    plate.Rectangle().Place({1, 0.5f}, {0, 0}, {14, 0});
    SceneNode& row = plate.Node();
    auto& layout = row.Add<HorizontalLayout>();
    const Sizes sizes = SizesForDevice();
    layout.SetPadding({10, 10, sizes.Padding, sizes.Padding});
    layout.SetSpacing(sizes.Spacing);
    row.Add<ContentFitter>();
    return row;
}

ContextMenuController& AddMenu(
    SceneNode& column, ContextMenuType type, std::string name, Ref<Sprite> picture) {
    // The place stays while the menu is hidden, so that the other one doesn't move.
    SceneNode& place = AddRectangle(column, "Place").Node();
    place.Add<LayoutElement>().SetPreferredSize(Vector2(SizesForDevice().Button));
    SceneNode& corner = AddRectangle(place, std::move(name)).Node();
    corner.Require<Rectangle>().Fill();
    UiImage& disc = AddDisc(corner, "Button", Paper);
    disc.Rectangle().Fill();
    AddSign(disc.Node(), std::move(picture));
    auto& menu = corner.Add<ContextMenuController>();
    menu._type = type;
    menu._button = corner.Add<ContextualButton>();
    menu._button->_button = MakeTweenButton(disc.Node());

    SceneNode& row = AddRow(corner);
    auto& expansion = row.Add<ScaleTween>();
    // The contracted row is so narrow that not even a line of it is visible.
    expansion._from = Vector3(0.00001f, 0.5f, 1);
    expansion._to = Vector3(1);
    expansion._duration = 0.22f;
    row.Transform().SetLocalScale(*expansion._from);
    menu._button->_expand = expansion;

    TweenButton& lock = AddItem(row, "Lock", PadlockSign());
    SetSelectionColors(lock, Paper, {240, 190, 160});
    menu._lockToggle = lock.Node().Add<TweenToggle>();
    menu._colorButton = AddItem(row, "Choose color", ColorsSign());
    menu._musicButton = AddItem(row, "Choose music", "♫", Ink);
    if (type == ContextMenuType::House)
        menu._teleportButton = AddItem(row, "Go home", "➜", Leaf);
    menu._destroyButton = AddItem(row, "Remove", "✕", Warning);
    return menu;
}

}

void BuildPropertyMenus(SceneNode& menus) {
    AddCanvas(menus, PropertyMenuOrder);
    menus.Add<CanvasRaycaster>();
    auto& controller = menus.Add<ContextualMenuController>();
    // The menus stay invisible until the controller knows which screen is shown.
    controller._group = menus.Add<CanvasGroup>();
    controller._group->SetAlpha(0);
    SceneNode& column = ColumnOn(menus, PropertyColumn);
    controller._menus = {AddMenu(column, ContextMenuType::House, "House", HouseSign()),
        AddMenu(column, ContextMenuType::Vehicle, "Vehicle", CarSign())};
}

void ContractPropertyMenus() {
    for (const auto& menu : FindAll<ContextMenuController>())
        menu->Contract();
}

}
