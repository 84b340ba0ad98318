#include "content/hud/HandButtons.h"

#include "content/toolkit/Look.h"
#include "engine/ui/OnScreenControl.h"
#include "player/hand/hud/DestroyHoldableView.h"
#include "player/hand/hud/HoldableStateListView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Holdables::UI::HoldableStateItemView;

namespace {

constexpr float Size = 80;

// From the top down; it presses the key that a keyboard has for the same.
SceneNode& AddDiscButton(SceneNode& parent, std::string name, int place, const char* key) {
    UiImage& disc = AddDisc(parent, std::move(name), Paper);
    disc.Rectangle().Place({1, 1}, Vector2(Size), {-72, -172 - 96 * static_cast<float>(place)});
    disc.Node().Add<OnScreenButton>()._controlPath = key;
    return disc.Node();
}

Handle<HoldableStateItemView> AddUse(SceneNode& column, int place, const char* key) {
    SceneNode& node = AddDiscButton(column, "Use", place, key);
    auto& view = node.Add<HoldableStateItemView>();
    view._button = GiveWay(node);
    ShowSelection(*view._button, Paper, Leaf);
    UiImage& rest = AddDisc(node, "Rest", Faded);
    rest.Rectangle().Fill();
    rest.SetTakesPointer(false);
    rest.SetFill(FillMethod::Radial, FillOrigin::Top);
    view._borderFill = rest;
    auto& picture = AddWidget<UiImage>(node, "Picture");
    picture.Rectangle().Fill(12, 12, 12, 12);
    picture.SetTakesPointer(false);
    picture.SetPreservesAspect(true);
    auto& thumbnail = picture.Node().Add<UI::Thumbnails::ThumbnailController>();
    thumbnail._thumbnailImage = picture;
    view._thumbnail = thumbnail;
    return view;
}

}

void AddHandButtons(SceneNode& hud) {
    SceneNode& column = AddRectangle(hud, "Hand").Node();
    column.Require<Rectangle>().Fill();
    SceneNode& away = AddDiscButton(column, "Away", 0, "<Keyboard>/minus");
    GiveWay(away);
    AddText(away, "Text", "✕", 44, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    away.Add<Holdables::UI::DestroyHoldableView>();
    column.Add<Holdables::UI::HoldableStateListView>()._items = {AddUse(column, 1, "<Keyboard>/e"),
        AddUse(column, 2, "<Keyboard>/r"), AddUse(column, 3, "<Keyboard>/f")};
}

}
