#include "content/hud/WorldMenu.h"

#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"
#include "things/menu/WorldInteractionMenu.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::InteractionCommandView;
using Quenlow::Zimbary::Gameplay::UI::PredefinedSlotList;
using Quenlow::Zimbary::Gameplay::UI::WorldInteractionMenu;

namespace {

constexpr int MostCommands = 8;
constexpr Vector2 SlotSize(330, 84);

// The place of a command on an ellipse around the tapped spot, clockwise from its top.
Vector2 PlaceOf(int slot, int count) {
    const float degrees = 360.0f * static_cast<float>(slot) / static_cast<float>(count);
    const Vector3 way = AngleAxis(-degrees, Axis::Forward) * Axis::Up;
    // The buttons are wide, so they lie on an ellipse.
    return count == 1 ? Vector2(0, 110) : Vector2(way) * Vector2(260, 90 + 22 * static_cast<float>(count));
}

Rectangle& AddSlot(SceneNode& menu, const Vector2& place) {
    UiImage& plate = AddPlate(menu, "Command", Clay);
    plate.Rectangle().Place({0.5f, 0.5f}, SlotSize, place);
    SceneNode& node = plate.Node();
    auto& view = node.Add<InteractionCommandView>();
    view._button = MakeTweenButton(node);
    view._buttonBg = plate;

    UiImage& paper = AddDisc(node, "Icon", Paper);
    paper.Rectangle().Place({0, 0.5f}, Vector2(72), {42, 0});
    paper.SetTakesPointer(false);
    auto& thumbnail = AddThumbnail(paper.Node());
    thumbnail._thumbnailImage->Rectangle().Fill(8, 8, 8, 8);
    view._icon._root = paper.Node();
    view._icon._icon = thumbnail;

    UiText& offer = AddText(node, "Offer", "★", 34, Paper, Alignment::MiddleCenter);
    offer.Rectangle().Place({1, 1}, Vector2(40), {-20, -16});
    view._offer._root = offer.Node();
    view._label = AddText(node, "Label", "", 27, Paper, Alignment::MiddleCenter);
    view._label->Rectangle().Fill(84, 6, 16, 6);
    FitLetters(*view._label);
    return plate.Rectangle();
}

}

void AddWorldMenu(SceneNode& lookArea) {
    SceneNode& surface = AddTouchArea(lookArea, "World");
    SceneNode& menu = AddRectangle(surface, "Menu").Node();
    menu.Require<Rectangle>().Place({0.5f, 0.5f}, Vector2(0));
    auto& list = menu.Add<PredefinedSlotList>();
    for (int count = 1; count <= MostCommands; ++count) {
        PredefinedSlotList::Arrangement arrangement;
        for (int slot = 0; slot < count; ++slot)
            arrangement.Slots.push_back(AddSlot(menu, PlaceOf(slot, count)));
        list._arrangements.push_back(arrangement);
    }
    UiImage& ring = AddDisc(menu, "Ring", Color32(62, 52, 64, 90));
    ring.Rectangle().Place({0.5f, 0.5f}, Vector2(96));
    ring.SetTakesPointer(false);
    UiImage& fill = AddDisc(ring.Node(), "Fill", Paper);
    fill.Rectangle().Fill(8, 8, 8, 8);
    fill.SetTakesPointer(false);
    fill.SetFill(FillMethod::Radial, FillOrigin::Top);

    auto& handler = surface.Add<WorldInteractionMenu>();
    handler._menuRoot = menu.Require<Rectangle>();
    handler._list = list;
    handler._confirmationBg = ring;
    handler._confirmationFill = fill;
    handler._longPressStartDelay = 0.2f;
    handler._longPressDuration = 0.6f;
}

}
