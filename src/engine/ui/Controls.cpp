/*
 * Turns the graphics on the screen into a list of controls with their boxes in pixels, and scrolls
 * or clicks them by way of made-up pointer events. FindControls goes through the canvases from the
 * lowest to the highest, so a later graphic can extend an entry or wipe out those found before it.
 * BringIntoView relies on the place in such an entry, which is only right until something moves.
 */
#include "engine/ui/Controls.h"

#include "engine/device/DeviceInfo.h"
#include "engine/ui/CanvasView.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

namespace {

// How far a key scrolls, in steps of the mouse wheel.
constexpr float ScrollStep = 0.5f;

// The canvases on the screen that take pointer events, the lowest first.
std::vector<const Canvas*> CanvasesOnScreen() {
    std::vector<const Canvas*> canvases;
    for (const Canvas* const canvas : Part<UiLoop>().Canvases()) {
        const Handle<CanvasRaycaster> raycaster = canvas->Get<CanvasRaycaster>();
        if (raycaster && raycaster->IsOn() && canvas->IsShown() && canvas->IsOnScreen())
            canvases.push_back(canvas);
    }
    std::ranges::stable_sort(canvases, {}, &Canvas::SortOrder);
    return canvases;
}

// The control that a graphic belongs to, or null.
SceneNode* ControlOf(const Graphic& graphic) {
    // The label is asked first at each step, so a text beside a tick box leads to the box. A
    // disabled click handler or Selectable doesn't count, and the search goes on to the parent.
    for (SceneNode* node = &graphic.Node(); node; node = node->Parent()) {
        if (const Handle<IControlLabel> label = node->Get<IControlLabel>())
            return &label->Control();
        if (HasHandler<IPointerClickHandler>(*node) || HasHandler<Selectable>(*node))
            return node;
    }
    return nullptr;
}

// Whether anything of a control is drawn. The area that takes its clicks may be transparent.
bool IsDrawn(const SceneNode& control) {
    return std::ranges::any_of(control.GetAllInChildren<Graphic>(),
        [](const Handle<Graphic>& graphic) { return graphic->IsOn() && graphic->Color().A > 0; });
}

Rect Union(const Rect& a, const Rect& b) {
    return Rect::Between(glm::min(a.Min(), b.Min()), glm::max(a.Max(), b.Max()));
}

// The box around a rectangle of a canvas that lies on the screen.
Rect PlaceOf(const Rectangle& rectangle) {
    const std::array<Vector3, 4> corners = rectangle.WorldCorners();
    return Rect::Between(Vector2(corners[0]), Vector2(corners[2]));
}

}

std::vector<ShownControl> FindControls() {
    // The places below are read from the rectangles, so the layout must be up to date first.
    Part<UiLoop>().UpdateLayout();
    const Vector2 screen = Part<DeviceInfo>().ScreenSize();
    std::vector<ShownControl> controls;
    // One pixel for rounding errors.
    const auto fillsScreen = [&](const Rect& area) {
        return area.X < 1 && area.Y < 1 && area.Max().x > screen.x - 1 && area.Max().y > screen.y - 1;
    };
    const auto add = [&](const Graphic& graphic, const CanvasView& view) {
        if (!graphic.TakesPointer() || !view.TakesPointer)
            return;
        const Rect place = view.PlaceOf(graphic.Rectangle().Area());
        // This comes before the tests for transparency, so a clear cover, like that of an open
        // DropDown, also hides what was found so far. If a clip cuts the graphic to less than the
        // screen, it hides nothing.
        if (fillsScreen(place) && (!view.Clip || fillsScreen(*view.Clip))) {
            controls.clear();
            return;
        }
        SceneNode* const node = ControlOf(graphic);
        // The buttons of a folded menu have shrunk to nothing.
        if (!node || view.Alpha <= 0 || std::min(place.Width, place.Height) < 1 ||
            (graphic.Color().A <= 0 && !IsDrawn(*node)))
            return;
        // Several graphics of one control share an entry: a box from x = 0 to 20 and its text from
        // 25 to 100 give 0 to 100.
        const auto found = std::ranges::find(controls, Handle(node), &ShownControl::Node);
        if (found != controls.end()) {
            found->Place = Union(found->Place, place);
            return;
        }
        const bool isInSight = !view.Clip || view.Clip->Overlaps(place);
        // A control that is clipped away is kept only if a scroll area could bring it back.
        const Handle<ScrollArea> area = isInSight ? nullptr : node->GetInParents<ScrollArea>();
        if (isInSight || area)
            controls.push_back({node, place, area});
    };
    for (const Canvas* const canvas : CanvasesOnScreen())
        VisitGraphics(*canvas, add);
    // Done last, since the handle's box must replace the joined box of the graphics, not extend
    // it.
    for (ShownControl& control : controls) {
        if (const Handle<IHandleControl> dragged = control.Node->Get<IHandleControl>())
            control.Place = PlaceOf(dragged->HandleRectangle());
    }
    return controls;
}

void BringIntoView(const ShownControl& control) {
    const Handle<ScrollArea> area = control.Node->GetInParents<ScrollArea>();
    if (!area || !area->Content())
        return;
    const Rect window = PlaceOf(area->Rectangle());
    // With a window from x = 100 to 300 and a control from 280 to 330, this gives 30. The content
    // then moves by -30 pixels, which is -15 units at a scale factor of 2.
    Vector2 beyond = glm::max(control.Place.Max() - window.Max(), Vector2()) +
                     glm::min(control.Place.Min() - window.Min(), Vector2());
    // Drops the axes on which the area doesn't scroll.
    beyond *= Vector2(area->IsHorizontal(), area->IsVertical());
    if (beyond == Vector2())
        return;
    area->StopMovement();
    Rectangle& content = *area->Content();
    content.SetAnchoredPosition(
        content.AnchoredPosition() - beyond / area->NearestCanvas()->Root().ScaleFactor());
}

void ScrollBeside(const SceneNode& control, const Vector2& direction) {
    const Handle<Graphic> middle = Part<UiEvents>().HitAt(Part<DeviceInfo>().ScreenSize() * 0.5f).Graphic;
    const Handle<ScrollArea> area = middle ? middle->GetInParents<ScrollArea>() : nullptr;
    if (!area || control.IsBelow(area->Node()))
        return;
    PointerEvent event;
    // Right gives a delta of -0.5 in x, but up gives +0.5 in y.
    event.ScrollDelta =
        Vector2(-direction.x * area->IsHorizontal(), direction.y * area->IsVertical()) * ScrollStep;
    area->OnScroll(event);
}

void Click(SceneNode& node) {
    if (!HasHandler<IPointerClickHandler>(node))
        return;
    PointerEvent event;
    event.Position = event.PressPosition = PlaceOf(node.Require<Rectangle>()).Center();
    event.Hovered = event.Pressed = &node;
    // NotifyHandlers tests this handle before each of the three steps, so once it is empty, the
    // remaining ones do nothing.
    const Handle<SceneNode> clicked = &node;
    NotifyHandlers(clicked, &IPointerDownHandler::OnPointerDown, event);
    NotifyHandlers(clicked, &IPointerUpHandler::OnPointerUp, event);
    NotifyHandlers(clicked, &IPointerClickHandler::OnPointerClick, event);
}

}
