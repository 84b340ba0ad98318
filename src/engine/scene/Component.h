#pragma once

#include "engine/scene/Object.h"
#include "engine/tasks/Routine.h"

#include <string_view>
#include <vector>

namespace Engine {

class Camera;
class Collider;
class SceneNode;
class Transform;
enum class Inactive : bool;

// A part of a scene object: gives it data and behaviour. Override the callbacks that the class needs; an
// exception that leaves one is logged. Fields that are authored stand first in a class, public, under their
// own names. The constructor touches nothing outside the component: services and subscriptions wait for
// OnCreated.
class Component : public Object {
public:
    // Among frame, late and step callbacks, classes with a lower number run first; a class shadows this to
    // set its own.
    static constexpr int Order = 0;
    static constexpr bool StaysUntilFrameEnds = true;

    // The scene object that this is a part of. Throws MissingReferenceError once the component is destroyed.
    SceneNode& Node() const {
        if (!_node || IsDestroyed())
            Detail::ThrowMissingReference();
        return *_node;
    }

    Engine::Transform& Transform() const;

    const std::string& Name() const override;
    void SetName(std::string name) override;

    // Components on the same object and around it; see SceneNode.
    template <class T>
    Handle<T> Get() const;
    template <class T>
    std::vector<Handle<T>> GetAll() const;
    template <class T>
    Handle<T> GetInParents() const;
    template <class T>
    Handle<T> GetInChildren(Inactive inactive) const;
    template <class T>
    Handle<T> GetInChildren() const;

    bool IsEnabled() const { return _isEnabled; }

    void SetEnabled(bool isEnabled);

    // Whether the component gets callbacks: it is enabled, and its object and all above it are active.
    bool IsOn() const { return _isOn; }

    // Whether OnStarted has come; the callbacks of steps, frames and touches only come after it.
    bool HasStarted() const { return _isStarted; }

    // Whether its object is awake, active and not about to go. Unlike IsOn, this already holds while a scene
    // wakes and the component's own first callbacks are still to come.
    bool IsOnActiveNode() const;

    // Starts a routine that lives as long as the object stays active. Its first step runs inside this call,
    // and the handle is empty if it has ended there.
    RoutineHandle StartRoutine(Routine routine);

    void StopRoutine(const RoutineHandle& routine) { routine.Stop(); }

    void StopAllRoutines();

    // --- Callbacks, in the order in which they come ---

    // Once, inside the call that made the component or first activated its object: for a copied template
    // after all references are set, parents first.
    virtual void OnCreated() {}

    // After OnCreated, and each time the component is switched on again.
    virtual void OnEnabled() {}

    // Once, in a phase of its own, before the first of those below.
    virtual void OnStarted() {}

    virtual void OnPhysicsStep() {}

    virtual void OnFrame() {}

    virtual void OnLate() {}

    virtual void OnDisabled() {}

    // When the component is destroyed, if it was ever created; its neighbours are still there.
    virtual void OnDestroyed() {}

    // --- Callbacks of other parts of the engine ---

    // The object is about to be drawn by a camera.
    virtual void OnWillRender(Camera&) {}

    // The object, or one above it, has got another parent.
    virtual void OnParentChanged() {}

    // A canvas group on the object or above it has woken, changed or been switched.
    virtual void OnCanvasGroupChanged() {}

    // The object has been put into another layer.
    virtual void OnLayerChanged() {}

    // The object's rectangle has got another size or place.
    virtual void OnRectangleChanged() {}

    // A collider of a body or character motor has come into a trigger of the object, or left it. One that is
    // switched off in there has not left.
    virtual void OnTriggerEntered(Collider&) {}

    virtual void OnTriggerLeft(Collider&) {}

    // The object's body has run into this collider; or a body into the object's own collider, if that belongs
    // to none.
    virtual void OnCollided(Collider&) {}

    // A message sent to the object by name.
    virtual void OnMessage(std::string_view method, const std::string& text) {
        (void)method;
        (void)text;
    }

protected:
    Component() = default;

private:
    friend class SceneNode;
    friend class SceneLoop;

    // Which of the callbacks that come each frame the class has.
    enum Callbacks : unsigned char { Step = 1, Frame = 2, Late = 4, WillRender = 8 };

    template <class T>
    static unsigned char CallbacksOf();

    void OnDestroyRequested() override;
    void TurnOn();
    void TurnOff();

    SceneNode* _node = nullptr;
    std::vector<RoutineHandle> _routines;
    int _order = 0;
    unsigned char _callbacks = 0;
    bool _isEnabled = true;
    bool _isOn = false;
    bool _isCreated = false;
    bool _isStarted = false;
    bool _isListed = false;
};

}

#include "engine/scene/SceneNode.h"
