#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Calls the components' started, step, frame and late callbacks at their phases, and destroys what was given
// up. Part of the frame loop; the game has no use for it.
class SceneLoop {
public:
    void RunStarted();

    void RunSteps() { Run(_step, &Component::OnPhysicsStep); }

    void RunFrames() { Run(_frame, &Component::OnFrame); }

    void RunLate() { Run(_late, &Component::OnLate); }

    void DestroyRequested();

    void Request(Handle<Object> object) { _givenUp.push_back(std::move(object)); }

    void List(Component& component);

    void Start(Component& component) { _toStart.emplace_back(&component); }

    // Keeps a destroyed object's memory until the frame ends: it may be running still.
    void KeepUntilFrameEnds(Ref<Counted> object) { _destroyed.push_back(std::move(object)); }

    // Lets go of the memory of what has been destroyed.
    void Forget();

private:
    // Sorted by order number, then by creation.
    struct CallbackList {
        std::vector<Component*> Components;
        std::vector<Component*> Added;
    };

    static bool ComesBefore(const Component* a, const Component* b);
    void Run(CallbackList& list, void (Component::*callback)());

    CallbackList _step;
    CallbackList _frame;
    CallbackList _late;
    std::vector<Ref<Component>> _toStart;
    std::vector<Handle<Object>> _givenUp;
    std::vector<Ref<Counted>> _destroyed;
};

}
