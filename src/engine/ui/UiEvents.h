#pragma once

#include "engine/core/Event.h"
#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"

#include <map>

namespace Engine {

class CanvasRaycaster;
class Graphic;

// Turns the player's input into events for the objects on canvases, and knows which object is selected:
// Part<UiEvents>(). It handles the input of a frame in the order in which it happened, after all of it has
// reached the input devices.
class UiEvents {
public:
    UiEvents();
    ~UiEvents();
    UiEvents(const UiEvents&) = delete;
    UiEvents& operator=(const UiEvents&) = delete;

    // --- Selection ---

    const Handle<SceneNode>& Selected() const { return _selected; }

    // Selects an object, or nothing.
    void Select(const Handle<SceneNode>& node);

    // --- Points ---

    struct Hit {
        Handle<Engine::Graphic> Graphic;
        // The camera through which the graphic was hit; none for an overlay.
        Handle<Camera> EventCamera;
    };

    // The uppermost graphic at a point that takes pointer events, or none.
    Hit HitAt(const Vector2& screenPoint) const;

    // --- For CanvasRaycaster ---

    void Add(CanvasRaycaster& raycaster) { _raycasters.push_back(&raycaster); }

    void Remove(CanvasRaycaster& raycaster) { std::erase(_raycasters, &raycaster); }

private:
    // What a press was meant for.
    struct Aim {
        Handle<SceneNode> Target;
        Vector2 Place;
        double Time = 0;
    };

    struct Pointer {
        PointerEvent Event;
        bool IsPressed = false;
        // The object that gets the click if the pointer is still over it at the release.
        Handle<SceneNode> Clicked;
        std::optional<Aim> LatestAim;
        // The objects that the pointer is over, the innermost first.
        std::vector<Handle<SceneNode>> Entered;
    };

    // An input control of a pointer with its new value, or a key event.
    struct QueuedInput {
        InputControl* Control = nullptr;
        Vector2 Value;
        KeyEvent Key;
    };

    void QueueInput(const InputEvent& event);
    void QueueKey(const InputEvent& event);
    void Process();
    void ProcessMouse(const QueuedInput& event);
    void ProcessFinger(const QueuedInput& event);
    Pointer& PointerOf(int id);
    void Move(Pointer& pointer, const Vector2& position);
    void Hover(Pointer& pointer, const Hit& hit);
    void Press(Pointer& pointer);
    // Whether the target has come under the pointer since the first press of a double click, as what lies
    // behind a popup does when that press closes the popup. The second press isn't meant for it.
    static bool HasSlippedIn(const Pointer& pointer, const Handle<SceneNode>& target);
    void Release(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Scroll(const Vector2& amount);

    std::vector<CanvasRaycaster*> _raycasters;
    std::vector<QueuedInput> _queue;
    std::map<int, Pointer> _pointers;
    Handle<SceneNode> _selected;
    // The number of UiLoop::Mark when the object under the mouse was last looked for.
    unsigned _seenMark = 0;
    Callback<void(const InputEvent&)> _subscription;
    const PhaseWork _processing{Phase::Pointers, [this] { Process(); }};
};

}
