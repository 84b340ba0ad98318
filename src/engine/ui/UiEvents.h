#pragma once

#include "engine/core/Event.h"
#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"

#include <map>

namespace Engine {

class CanvasRaycaster;
class Graphic;

// Turns what the player does into events of the objects on canvases, and knows which object is selected:
// Part<UiEvents>(). It handles input in the order in which it happened, after all of a frame's input has
// reached the devices.
class UiEvents {
public:
    UiEvents();
    ~UiEvents();
    UiEvents(const UiEvents&) = delete;
    UiEvents& operator=(const UiEvents&) = delete;

    // --- Selection ---

    const Handle<SceneNode>& Selected() const { return _selected; }

    // None selects nothing.
    void Select(const Handle<SceneNode>& node);

    // --- Points ---

    struct Hit {
        Handle<Engine::Graphic> Graphic;
        // The camera that it was hit through; none for an overlay.
        Handle<Camera> EventCamera;
    };

    // The graphic that a pointer would hit there: the uppermost one that takes pointer events, or none.
    Hit HitAt(const Vector2& screenPoint) const;

    // Whether the pointer is over a canvas; see PointerEvent::Id.
    bool IsOverUi(int pointerId = -1) const;

    // How far a pressed pointer moves before it drags, in pixels.
    float DragThreshold() const { return _dragThreshold; }

    void SetDragThreshold(float pixels) { _dragThreshold = pixels; }

    // --- For CanvasRaycaster ---

    void Add(CanvasRaycaster& raycaster) { _raycasters.push_back(&raycaster); }

    void Remove(CanvasRaycaster& raycaster) { std::erase(_raycasters, &raycaster); }

private:
    struct Pointer {
        PointerEvent Event;
        bool IsPressed = false;
        // The object that gets the click, if the pointer is still over it when it is released.
        Handle<SceneNode> Clicked;
        // The objects that the pointer is over, from the inside out.
        std::vector<Handle<SceneNode>> Entered;
    };

    // A control of a pointer with its new value, or a key.
    struct Waiting {
        InputControl* Control = nullptr;
        Vector2 Value;
        KeyEvent Key;
    };

    void Take(const InputEvent& event);
    void TakeKey(const InputEvent& event);
    void Process();
    void ProcessMouse(const Waiting& event);
    void ProcessFinger(const Waiting& event);
    Pointer& PointerOf(int id);
    void Move(Pointer& pointer, const Vector2& position);
    void Hover(Pointer& pointer, const Hit& hit);
    void Press(Pointer& pointer);
    void Release(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Scroll(const Vector2& amount);

    std::vector<CanvasRaycaster*> _raycasters;
    std::vector<Waiting> _waiting;
    std::map<int, Pointer> _pointers;
    Handle<SceneNode> _selected;
    float _dragThreshold = 10;
    // The canvases as they were when the mouse was last looked for; see UiLoop::Mark.
    unsigned _seenMark = 0;
    Callback<void(const InputEvent&)> _atApplied;
    const PhaseWork _processing{Phase::Pointers, [this] { Process(); }};
};

}
