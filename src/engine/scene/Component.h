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

// Gives a scene object data and behaviour. Override the callbacks that the class needs; an exception that
// leaves one is logged. Fields that are authored stand first in a class, public, under their own names. The
// constructor touches nothing outside the component: services and subscriptions wait for OnCreated.
class Component : public Object {
public:
    // Among frame, late and step callbacks, classes with a lower number run first; a class shadows this to
    // set its own.
    static constexpr int Order = 0;
    static constexpr bool StaysUntilFrameEnds = true;

    // The scene object that has this component. Throws MissingReferenceError once the component is destroyed.
    SceneNode& Node() const {
        if (!_node || IsDestroyed())
            Detail::ThrowMissingReference();
        return *_node;
    }

    Engine::Transform& Transform() const;

    const std::string& Name() const override;
    void SetName(std::string name) override;

    // Find components on the same object and on objects around it; see SceneNode.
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

    // Whether its object is awake, active and not being destroyed. Unlike IsOn, this is already true while a
    // scene wakes and the component has not got its first callbacks yet.
    bool IsOnActiveNode() const;

    // Starts a routine that lives as long as the object stays active. Its first step runs inside this call,
    // and the handle is empty if it has ended there.
    RoutineHandle StartRoutine(Routine routine);

    void StopRoutine(const RoutineHandle& routine) { routine.Stop(); }

    void StopAllRoutines();

    // --- Callbacks, in the order in which they come ---

    // Called once, inside the call that made the component or first activated its object. In a copied
    // template all references are set before, and parents come first.
    virtual void OnCreated() {}

    // Called after OnCreated, and each time the component is turned on again.
    virtual void OnEnabled() {}

    // Called once, in a phase of its own, before the first callbacks of steps and frames.
    virtual void OnStarted() {}

    virtual void OnPhysicsStep() {}

    virtual void OnFrame() {}

    virtual void OnLate() {}

    virtual void OnDisabled() {}

    // Called when the component is destroyed, if OnCreated was called. The other components of the object
    // still exist then.
    virtual void OnDestroyed() {}

    // --- Callbacks of other parts of the engine ---

    // Called when a camera is about to draw the object.
    virtual void OnWillRender(Camera&) {}

    // Called when the object, or one of its ancestors, has got another parent.
    virtual void OnParentChanged() {}

    // Called when a canvas group on the object or its ancestors has woken, changed, or been enabled or
    // disabled.
    virtual void OnCanvasGroupChanged() {}

    // Called when the object's layer has changed.
    virtual void OnLayerChanged() {}

    // Called when the object's rectangle has got another size or place.
    virtual void OnRectangleChanged() {}

    // Called when a collider of a body or character motor has entered a trigger of the object.
    virtual void OnTriggerEntered(Collider&) {}

    // Called when a collider of a body or character motor has left a trigger of the object. It is not called
    // for a collider that is disabled inside the trigger.
    virtual void OnTriggerLeft(Collider&) {}

    // Called when the object's body has hit this collider. Also called when a body has hit the object's own
    // collider, if that collider belongs to no body.
    virtual void OnCollided(Collider&) {}

    // Called for a message to the object: see SceneNode::SendMessage.
    virtual void OnMessage(std::string_view method, const std::string& text) {
        (void)method;
        (void)text;
    }

protected:
    Component() = default;

private:
    friend class SceneNode;
    friend class SceneLoop;

    // The callbacks of steps, frames and drawing that a class overrides.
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
