#include "engine/ui/UiEvents.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/ui/CanvasView.h"
#include "engine/ui/DoubleClick.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

namespace {

constexpr int LeftMouseButton = -1;
// How far a pressed pointer moves before it drags, in pixels.
constexpr float DragThreshold = 10;
constexpr std::array MouseButtons{"leftButton", "rightButton", "middleButton"};

// The ray through a point on the screen, in the space of a canvas's picture.
Ray RayInPicture(const Canvas& canvas, const Vector2& point, const Handle<Camera>& camera) {
    if (!camera)
        return {{point, 0}, Axis::Forward};
    const Ray ray = camera->ScreenToRay(point);
    const Matrix4 toLocal = glm::inverse(canvas.Transform().WorldMatrix());
    return {TransformPoint(toLocal, ray.Origin), TransformVector(toLocal, ray.Direction)};
}

// Where a ray meets the plane of z = 0, and whether it comes from the front.
struct PlaneHit {
    Vector2 Place;
    float Distance = 0;
    bool IsFront = false;
};

std::optional<PlaneHit> IntersectPlane(const Ray& ray) {
    if (std::abs(ray.Direction.z) < 1e-6f * Length(ray.Direction))
        return {};
    const float distance = -ray.Origin.z / ray.Direction.z;
    return PlaneHit{Vector2(ray.Origin + ray.Direction * distance), distance, ray.Direction.z > 0};
}

// The uppermost graphic of a canvas under a point, or none.
Handle<Graphic> GraphicAt(const CanvasRaycaster& raycaster, const Canvas& canvas, const Ray& ray) {
    const std::optional<PlaneHit> onCanvas = IntersectPlane(ray);
    if (!onCanvas || (canvas.EventCamera() && onCanvas->Distance < 0))
        return nullptr;
    Handle<Graphic> found;
    VisitGraphics(canvas, [&](Graphic& graphic, const CanvasView& view) {
        if (!graphic.TakesPointer() || !view.TakesPointer ||
            (view.Clip && !view.Clip->Contains(onCanvas->Place)))
            return;
        const Matrix4 toLocal = glm::inverse(view.Placement);
        const std::optional<PlaneHit> hit =
            IntersectPlane({TransformPoint(toLocal, ray.Origin), TransformVector(toLocal, ray.Direction)});
        if (hit && (hit->IsFront || !raycaster.IgnoresReversedGraphics()) && graphic.Contains(hit->Place))
            found = graphic;
    });
    return found;
}

}

UiEvents::UiEvents()
    : _subscription(
          Part<Input>().Applied().Subscribe([this](const InputEvent& event) { QueueInput(event); })) {}

UiEvents::~UiEvents() {
    Part<Input>().Applied().Unsubscribe(_subscription);
}

void UiEvents::Select(const Handle<SceneNode>& node) {
    if (_selected == node)
        return;
    const Handle<SceneNode> before = std::exchange(_selected, node);
    NotifyHandlers(before, &ISelectHandler::OnDeselect);
    // An OnDeselect handler may have selected something else.
    if (_selected == node)
        NotifyHandlers(node, &ISelectHandler::OnSelect);
}

UiEvents::Hit UiEvents::HitAt(const Vector2& screenPoint) const {
    Part<UiLoop>().UpdateLayout();

    struct Candidate {
        const CanvasRaycaster* Raycaster;
        const Canvas* Shown;
        Handle<Camera> EventCamera;
        Engine::Ray Ray;
        float Distance;
    };

    std::vector<Candidate> candidates;
    for (const CanvasRaycaster* const raycaster : _raycasters) {
        const Handle<Canvas> canvas = raycaster->Get<Canvas>();
        if (!canvas || !canvas->IsShown())
            continue;
        const Handle<Camera> camera = canvas->EventCamera();
        if (!camera && !canvas->IsOnScreen())
            continue;
        const Ray ray = RayInPicture(*canvas, screenPoint, camera);
        const std::optional<PlaneHit> hit = IntersectPlane(ray);
        // Overlays lie in front of everything in the world.
        candidates.push_back({raycaster, canvas.Get(), camera, ray, camera && hit ? hit->Distance : -1});
    }
    std::ranges::sort(candidates, [](const Candidate& a, const Candidate& b) {
        const auto rank = [](const Candidate& candidate) {
            return std::tuple(candidate.EventCamera != nullptr, -candidate.Shown->SortOrder(),
                candidate.Distance, -candidate.Shown->Id());
        };
        return rank(a) < rank(b);
    });
    for (const Candidate& candidate : candidates) {
        if (const Handle<Graphic> graphic = GraphicAt(*candidate.Raycaster, *candidate.Shown, candidate.Ray))
            return {graphic, candidate.EventCamera};
    }
    return {};
}

void UiEvents::QueueInput(const InputEvent& event) {
    const std::string layout = event.Control ? event.Control->Device().Layout() : "Keyboard";
    if (layout == "Keyboard")
        QueueKey(event);
    else if ((layout == "Mouse" || layout == "Touchscreen") && !event.Control->Name().ends_with("delta"))
        _queue.push_back({event.Control, event.Value, {}});
}

void UiEvents::QueueKey(const InputEvent& event) {
    const auto& input = Part<Input>();
    if (input.IsCovered() || (event.Control && event.Value.x < 0.5f))
        return;
    // An Enter key that is held down must not send a form again and again.
    if (event.IsRepeat && (event.Control->Name() == "enter" || event.Control->Name() == "numpadEnter"))
        return;
    const auto isHeld = [&](const char* left, const char* right) {
        return input.At(left).IsPressed() || input.At(right).IsPressed();
    };
    _queue.push_back({nullptr, {},
        {event.Text, event.Control ? event.Control->Name() : "",
            isHeld("<Keyboard>/leftShift", "<Keyboard>/rightShift"),
            isHeld("<Keyboard>/leftCtrl", "<Keyboard>/rightCtrl")}});
}

void UiEvents::Process() {
    const std::vector<QueuedInput> events = std::exchange(_queue, {});
    for (std::size_t i = 0; i < events.size(); ++i) {
        const QueuedInput& event = events[i];
        if (!event.Control) {
            NotifyHandlers(_selected, &IKeyHandler::OnKey, event.Key);
            continue;
        }
        // Of several movements in a row only the last one counts.
        const bool isMovement = event.Control->Name().ends_with("position");
        if (isMovement && i + 1 < events.size() && events[i + 1].Control == event.Control)
            continue;
        if (event.Control->Device().Layout() == "Mouse")
            ProcessMouse(event);
        else
            ProcessFinger(event);
    }
    // The canvases may have changed under a resting mouse.
    if (const unsigned mark = Part<UiLoop>().Mark(); std::exchange(_seenMark, mark) != mark) {
        if (const auto mouse = _pointers.find(LeftMouseButton); mouse != _pointers.end())
            Hover(mouse->second, HitAt(mouse->second.Event.Position));
    }
}

void UiEvents::ProcessMouse(const QueuedInput& event) {
    const std::string& control = event.Control->Name();
    if (control == "scroll") {
        Scroll(event.Value);
        return;
    }
    for (int button = 0; button < static_cast<int>(MouseButtons.size()); ++button) {
        Pointer& pointer = PointerOf(LeftMouseButton - button);
        if (control == "position")
            Move(pointer, event.Value);
        else if (control != MouseButtons[static_cast<std::size_t>(button)])
            continue;
        else if (event.Value.x >= 0.5f)
            Press(pointer);
        else
            Release(pointer);
    }
}

void UiEvents::ProcessFinger(const QueuedInput& event) {
    // "touch0/position", "touch0/press".
    const std::string& control = event.Control->Name();
    const std::size_t slash = control.find('/');
    const int finger = std::stoi(control.substr(5, slash - 5));
    Pointer& pointer = PointerOf(finger);
    if (control.ends_with("position")) {
        Move(pointer, event.Value);
    } else if (event.Value.x >= 0.5f) {
        Press(pointer);
    } else if (pointer.IsPressed) {
        Release(pointer);
        // A lifted finger points at nothing.
        Hover(pointer, {});
    }
}

UiEvents::Pointer& UiEvents::PointerOf(int id) {
    const auto [found, isNew] = _pointers.try_emplace(id);
    PointerEvent& event = found->second.Event;
    if (isNew) {
        event.Id = id;
        event.Button = id < 0 ? static_cast<PointerButton>(LeftMouseButton - id) : PointerButton::Left;
    }
    return found->second;
}

void UiEvents::Move(Pointer& pointer, const Vector2& position) {
    PointerEvent& event = pointer.Event;
    event.Delta = position - event.Position;
    event.Position = position;
    // Fingers point at something only while they are down. Of the mouse's three pointers, only the first one
    // enters and leaves objects.
    if (event.Id == LeftMouseButton || pointer.IsPressed)
        Hover(pointer, HitAt(position));
    if (pointer.IsPressed && event.Delta != Vector2())
        Drag(pointer);
}

void UiEvents::Hover(Pointer& pointer, const Hit& hit) {
    PointerEvent& event = pointer.Event;
    SceneNode* const hovered = hit.Graphic ? &hit.Graphic->Node() : nullptr;
    event.EnterCamera = hit.EventCamera;
    event.Hovered = hovered;
    if (event.Id < LeftMouseButton)
        return;
    std::vector<Handle<SceneNode>> entered;
    for (SceneNode* node = hovered; node; node = node->Parent())
        entered.emplace_back(node);
    if (entered == pointer.Entered)
        return;
    const std::vector<Handle<SceneNode>> before = std::exchange(pointer.Entered, entered);
    for (const Handle<SceneNode>& node : before) {
        if (std::ranges::find(entered, node) == entered.end())
            NotifyHandlers(node, &IPointerExitHandler::OnPointerExit, event);
    }
    for (const Handle<SceneNode>& node : entered) {
        if (std::ranges::find(before, node) == before.end())
            NotifyHandlers(node, &IPointerEnterHandler::OnPointerEnter, event);
    }
}

bool UiEvents::HasSlippedIn(const Pointer& pointer, const Handle<SceneNode>& target) {
    const std::optional<Aim>& aim = pointer.LatestAim;
    return aim && target && target != aim->Target && Clock::RealTime() - aim->Time < DoubleClick::Time &&
           Distance(pointer.Event.Position, aim->Place) < DoubleClick::Reach;
}

void UiEvents::Press(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    const Hit hit = HitAt(event.Position);
    const Handle<SceneNode> target =
        hit.Graphic ? FindHandler<IPointerClickHandler>(hit.Graphic->Node()) : nullptr;
    if (HasSlippedIn(pointer, target))
        return;
    if (target)
        pointer.LatestAim = {target, event.Position, Clock::RealTime()};
    pointer.IsPressed = true;
    event.PressPosition = event.Position;
    event.Delta = {};
    event.IsDragging = false;
    event.UsesDragThreshold = true;
    Hover(pointer, hit);
    event.PressCamera = event.EnterCamera;

    if (_selected && FindHandler<ISelectHandler>(event.Hovered) != _selected)
        Select(nullptr);
    event.Pressed = FindHandler<IPointerDownHandler>(event.Hovered);
    pointer.Clicked = target;
    event.Dragged = FindHandler<IDragHandler>(event.Hovered);
    NotifyHandlers(event.Pressed, &IPointerDownHandler::OnPointerDown, event);
    if (!event.Pressed)
        event.Pressed = pointer.Clicked;
    NotifyHandlers(event.Dragged, &IPotentialDragHandler::OnPotentialDrag, event);
}

void UiEvents::Drag(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    if (!event.Dragged)
        return;
    if (!event.IsDragging) {
        if (event.UsesDragThreshold && Distance(event.Position, event.PressPosition) < DragThreshold)
            return;
        event.IsDragging = true;
        // A drag is no first half of a double click: a list may be pulled again at once.
        pointer.LatestAim.reset();
        NotifyHandlers(event.Dragged, &IBeginDragHandler::OnBeginDrag, event);
    }
    // Once another object is dragged, the pressed one is released without a click.
    if (event.Pressed && event.Pressed != event.Dragged) {
        NotifyHandlers(event.Pressed, &IPointerUpHandler::OnPointerUp, event);
        event.Pressed = nullptr;
        pointer.Clicked = nullptr;
    }
    NotifyHandlers(event.Dragged, &IDragHandler::OnDrag, event);
}

void UiEvents::Release(Pointer& pointer) {
    if (!std::exchange(pointer.IsPressed, false))
        return;
    PointerEvent& event = pointer.Event;
    Hover(pointer, HitAt(event.Position));
    NotifyHandlers(event.Pressed, &IPointerUpHandler::OnPointerUp, event);
    const Handle<SceneNode> clicked = std::exchange(pointer.Clicked, nullptr);
    if (clicked && clicked == FindHandler<IPointerClickHandler>(event.Hovered))
        NotifyHandlers(clicked, &IPointerClickHandler::OnPointerClick, event);
    if (std::exchange(event.IsDragging, false))
        NotifyHandlers(event.Dragged, &IEndDragHandler::OnEndDrag, event);
    event.Pressed = nullptr;
    event.Dragged = nullptr;
}

void UiEvents::Scroll(const Vector2& amount) {
    if (amount == Vector2())
        return;
    PointerEvent& event = PointerOf(LeftMouseButton).Event;
    event.ScrollDelta = amount;
    NotifyHandlers(FindHandler<IScrollHandler>(event.Hovered), &IScrollHandler::OnScroll, event);
    event.ScrollDelta = {};
}

}
