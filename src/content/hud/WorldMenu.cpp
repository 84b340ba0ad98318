#include "content/hud/WorldMenu.h"

#include "activities/shooter/hud/StrayTapGuard.h"
#include "content/hud/Columns.h"
#include "content/hud/PropertyMenus.h"
#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"
#include "things/menu/WorldInteractionMenu.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using namespace Engine;
using Quenlow::ScreenFlow::ScreenManager;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::StrayTapGuard;
using Quenlow::Zimbary::Gameplay::UI::InteractionCommandView;
using Quenlow::Zimbary::Gameplay::UI::PredefinedSlotList;
using Quenlow::Zimbary::Gameplay::UI::WorldInteractionMenu;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

// The cart in the sleepless town offers eight things. A player before it and a thing that lies there add one
// command each.
constexpr int MostCommands = 10;
constexpr Vector2 SlotSize(330, 84);

// The place of a command around the tapped spot, clockwise from its top. The first command lies above the
// spot, and the one opposite below it, if there is one. The others lie in rows on both sides.
Vector2 PlaceOf(int slot, int count) {
    constexpr float Aside = 260;
    constexpr float RowHeight = 100;
    const int rows = (count - 1) / 2;
    const float end = std::max(RowHeight * static_cast<float>(rows + 1) / 2, 110.0f);
    if (slot == 0)
        return {0, end};
    if (2 * slot == count)
        return {0, -end};
    const bool isRight = slot <= rows;
    const int row = isRight ? slot - 1 : count - 1 - slot;
    return {
        isRight ? Aside : -Aside, RowHeight * (static_cast<float>(rows - 1) / 2 - static_cast<float>(row))};
}

// Keeps the commands over everything that can be tapped, but below popups. The menus of the player's house
// and vehicle contract when commands appear, which could cover them: a tap beside a command must not remove a
// car.
class CommandLayer final : public Component {
public:
    void OnStarted() override { _screens = ServiceLocator::Get<ScreenManager>(); }

    void OnFrame() override {
        Get<Canvas>()->SetSortOrder(_screens->PopupStackCount() > 0 ? 0 : PropertyMenuOrder + 1);
        const bool wasOpen = std::exchange(_isOpen, Get<PredefinedSlotList>()->IsEnabled());
        if (_isOpen && !wasOpen)
            ContractPropertyMenus();
    }

    // Commands that the player can't use now are pale.
    void OnLate() override {
        for (const auto& view : Node().GetAllInChildren<InteractionCommandView>()) {
            const bool isUsable = view->_button->IsInteractable();
            view->Node().FindDescendant("Veil")->SetActive(!isUsable);
            view->_label->SetColor(isUsable ? Paper : Ink);
        }
    }

private:
    Handle<ScreenManager> _screens;
    bool _isOpen = false;
};

Rectangle& AddSlot(SceneNode& menu, const Vector2& place) {
    UiImage& plate = AddPlate(menu, "Command", Clay);
    plate.Rectangle().Place({0.5f, 0.5f}, SlotSize, place);
    SceneNode& node = plate.Node();
    auto& view = node.Add<InteractionCommandView>();
    view._button = MakeTweenButton(node);
    view._buttonBg = plate;
    UiImage& veil = AddPlate(node, "Veil", Paper);
    veil.SetAlpha(0.6f);
    veil.Rectangle().Fill();
    veil.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    veil.SetTakesPointer(false);

    // The label is in the middle of the room that is left beside the icon, if there is one.
    constexpr float IconSize = 72;
    auto& row = node.Add<HorizontalLayout>();
    row.SetPadding({10, 10, 6, 6});
    row.SetSpacing(6);
    UiImage& paper = AddDisc(node, "Icon", Paper);
    paper.Node().Add<LayoutElement>().SetPreferredSize(Vector2(IconSize));
    paper.SetTakesPointer(false);
    auto& thumbnail = AddThumbnail(paper.Node());
    thumbnail._thumbnailImage->Rectangle().Fill(8, 8, 8, 8);
    view._icon._root = paper.Node();
    view._icon._icon = thumbnail;

    // Half outside the button, so that it doesn't cover the label.
    UiImage& offer = AddDisc(node, "Offer", Paper);
    offer.Rectangle().Place({1, 1}, Vector2(36), {-2, -2});
    offer.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    offer.SetTakesPointer(false);
    AddText(offer.Node(), "Star", "★", 26, Clay, Alignment::MiddleCenter).Rectangle().Fill();
    view._offer._root = offer.Node();
    view._label = AddText(node, "Label", "", 27, Paper, Alignment::MiddleCenter);
    auto& room = view._label->Node().Add<LayoutElement>();
    room.SetPreferredSize(Vector2(0, IconSize));
    room.SetFlexibleSize(Vector2(1, 0));
    FitLetters(*view._label);
    return plate.Rectangle();
}

}

void AddWorldMenu(SceneNode& lookArea) {
    SceneNode& surface = AddTouchArea(lookArea, "World");
    SceneNode& menu = AddRectangle(surface, "Menu").Node();
    menu.Require<Rectangle>().Place({0.5f, 0.5f}, Vector2(0));
    menu.Add<Canvas>().SetOverridesSorting(true);
    menu.Add<CanvasRaycaster>();
    menu.Add<CommandLayer>();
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
    handler._margins = EdgesOf(CommandsRoom);
    surface.Add<StrayTapGuard>()._menu = handler;
}

}
