#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Calls the components' started, step, frame and late callbacks at their phases, and destroys the objects
// whose destruction was requested. For the frame loop only.
class SceneLoop {
public:
    void RunStarted();

    void RunSteps() { Run(_step, &Component::OnPhysicsStep); }

    void RunFrames() { Run(_frame, &Component::OnFrame); }

    void RunLate() { Run(_late, &Component::OnLate); }

    void DestroyRequested();

    void RequestDestruction(Handle<Object> object) { _toDestroy.push_back(std::move(object)); }

    void AddToCallbacks(Component& component);

    // Calls the component's OnStarted in the next phase of started callbacks.
    void AddToStarted(Component& component) { _toStart.emplace_back(&component); }

    // Keeps the memory of a destroyed object until the frame ends, since one of its functions may still be
    // running.
    void KeepUntilFrameEnds(Ref<Counted> object) { _destroyed.push_back(std::move(object)); }

    // Releases the memory of destroyed objects.
    void ReleaseDestroyed();

private:
    // Components is sorted by order number, then by creation. Added components are merged into it before the
    // next run.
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
    std::vector<Handle<Object>> _toDestroy;
    std::vector<Ref<Counted>> _destroyed;
};

}
