#include "content/hud/HotBar.h"

#include "content/hud/Columns.h"
#include "content/toolkit/Look.h"
#include "player/hand/hud/HotBarView.h"
#include "ui/buttons/ScreenAccessButton.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using HotBar::HotBarItemView;
using HotBar::HotBarView;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr int Favourites = 6;

// A place in the bar that takes up room only while it is filled.
class FavouritePlace final : public Component {
public:
    Handle<SceneNode> _content;

    void OnCreated() override { OnFrame(); }

    void OnFrame() override {
        auto& element = Node().Require<LayoutElement>();
        if (element.IgnoresLayout() == _content->IsActiveSelf())
            element.SetIgnoresLayout(!_content->IsActiveSelf());
    }
};

SceneNode& AddPlace(SceneNode& bar, std::string name) {
    SceneNode& place = AddRectangle(bar, std::move(name)).Node();
    place.Add<LayoutElement>().SetPreferredSize(ButtonSize(84));
    return place;
}

// Adds a round button that opens a screen.
void AddScreenButton(SceneNode& bar, const char* screen, const char* sign) {
    SceneNode& place = AddPlace(bar, screen);
    UiImage& disc = AddDisc(place, "Disc", Leaf);
    disc.Rectangle().Fill();
    AddText(disc.Node(), "Text", sign, 46, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    MakeTweenButton(disc.Node());
    disc.Node().Add<UI::ScreenAccessButton>()._triggeredScreenKey = screen;
}

Handle<TweenButton> MakeButton(UiImage& look) {
    look.Rectangle().Fill();
    TweenButton& button = MakeTweenButton(look.Node());
    SetSelectionColors(button, Paper, {240, 190, 160});
    return button;
}

HotBarItemView& AddFavourite(SceneNode& bar) {
    SceneNode& place = AddPlace(bar, "Favourite");
    auto& view = place.Add<HotBarItemView>();
    view._holdableButton = MakeButton(AddPlate(place, "Thing", Paper));
    view._gestureButton = MakeButton(AddDisc(place, "Gesture", Paper));
    SceneNode& appearing = AddRectangle(place, "Appearing").Node();
    appearing.Require<Rectangle>().Fill(8, 8, 8, 8);
    auto& growing = appearing.Add<ScaleTween>();
    growing._from = Vector3(0.3f);
    growing._to = Vector3(1);
    growing._duration = 0.25f;
    view._favoriteAnimation = growing;
    place.Add<FavouritePlace>()._content = appearing;
    view._thumbnail = AddThumbnail(appearing);
    return view;
}

}

SceneNode& AddHotBar(SceneNode& hud) {
    auto& row = AddWidget<HorizontalLayout>(ColumnOn(hud, HotBarColumn), "Hot bar");
    row.SetSpacing(12);
    AddScreenButton(row.Node(), "Gestures", "☺");
    auto& bar = row.Node().Add<HotBarView>();
    for (int i = 0; i < Favourites; ++i)
        bar._items.emplace_back(AddFavourite(row.Node()));
    AddScreenButton(row.Node(), "Holdables", "☕");
    return row.Node();
}

}
