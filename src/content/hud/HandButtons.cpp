#include "content/hud/HandButtons.h"

#include "content/hud/Columns.h"
#include "content/hud/KeyNames.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/OnScreenControl.h"
#include "hud/hand/DestroyHoldableView.h"
#include "hud/keys/InputRemapper.h"
#include "player/hand/hud/HoldableStateListView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Holdables::UI::HoldableStateItemView;
using HUD::InputRemapper;

namespace {

// Adds a round button that acts as the keyboard key at `path`.
SceneNode& AddDiscButton(SceneNode& column, std::string name, const char* path) {
    UiImage& disc = AddDisc(column, std::move(name), Paper);
    disc.Node().Add<LayoutElement>().SetPreferredSize(ButtonSize(80));
    disc.Node().Add<OnScreenButton>()._controlPath = path;
    return disc.Node();
}

// Adds the name of the key in the lower left corner of a button. Phones have no keys.
void AddKeyLabel(SceneNode& button, const char* key, InputRemapper::InputEventIds id) {
    if (Part<DeviceInfo>().IsPhone())
        return;
    UiImage& plate = AddPlate(button, "Key", Ink);
    plate.Rectangle().Place({0, 0}, Vector2(34), {8, 8});
    plate.SetTakesPointer(false);
    auto& label = button.Add<InputRemapper>();
    label._inputId = id;
    label._keyBinding = AddText(plate.Node(), "Name", key, 22, Paper, Alignment::MiddleCenter);
    label._keyBinding->Rectangle().Fill();
    label._keyBinding->SetBold(true);
    FollowKeyboard(*label._keyBinding);
}

Handle<HoldableStateItemView> AddUse(
    SceneNode& column, const char* path, const char* key, InputRemapper::InputEventIds id) {
    SceneNode& node = AddDiscButton(column, "Use", path);
    auto& view = node.Add<HoldableStateItemView>();
    view._button = MakeTweenButton(node);
    SetSelectionColors(*view._button, Paper, Leaf);
    UiImage& rest = AddDisc(node, "Rest", Faded);
    rest.Rectangle().Fill();
    rest.SetTakesPointer(false);
    rest.SetFill(FillMethod::Radial, FillOrigin::Top);
    view._borderFill = rest;
    view._thumbnail = AddThumbnail(node);
    view._thumbnail->_thumbnailImage->Rectangle().Fill(12, 12, 12, 12);
    AddKeyLabel(node, key, id);
    return view;
}

}

void AddHandButtons(SceneNode& hud) {
    SceneNode& column = ColumnOn(hud, HandColumn);
    SceneNode& away = AddDiscButton(column, "Away", "<Keyboard>/minus");
    MakeTweenButton(away);
    AddText(away, "Text", "✕", 44, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    away.Add<Holdables::UI::DestroyHoldableView>();
    using enum InputRemapper::InputEventIds;
    AddKeyLabel(away, "-", DESTROY_HOLDABLE);
    column.Add<Holdables::UI::HoldableStateListView>()._items = {
        AddUse(column, "<Keyboard>/e", "E", MENU_HOLDABLE_STATE_1),
        AddUse(column, "<Keyboard>/r", "R", MENU_HOLDABLE_STATE_2),
        AddUse(column, "<Keyboard>/f", "F", MENU_HOLDABLE_STATE_3)};
}

}
