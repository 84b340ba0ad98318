#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/scene/SceneLoop.h"

namespace Engine {

const std::string& Component::Name() const {
    return Node().Name();
}

void Component::SetName(std::string name) {
    Node().SetName(std::move(name));
}

void Component::SetEnabled(bool isEnabled) {
    if (_isEnabled == isEnabled)
        return;
    _isEnabled = isEnabled;
    if (!isEnabled)
        TurnOff();
    else if (_isCreated && Node().IsActive())
        TurnOn();
}

bool Component::IsOnActiveNode() const {
    return _node && !IsDestroyed() && !_node->_isAsleep && !_node->_isBeingDestroyed && _node->IsActive();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!IsOnActiveNode())
        throw InvalidOperationError(
            "Routine couldn't be started because the object '" + Name() + "' is inactive.");
    std::erase_if(_routines, [](const RoutineHandle& running) { return !running; });
    const std::shared_ptr<Detail::RunningRoutine> running = routine.Take();
    if (!running)
        return {};
    const RoutineHandle handle = _routines.emplace_back(running);
    running->Start();
    return handle;
}

void Component::StopAllRoutines() {
    for (const RoutineHandle& routine : std::exchange(_routines, {}))
        routine.Stop();
}

void Component::TurnOn() {
    if (_isOn || _node->_isBeingDestroyed)
        return;
    _isOn = true;
    auto& loop = Part<SceneLoop>();
    if (!std::exchange(_isListed, true))
        loop.AddToCallbacks(*this);
    if (!_isStarted)
        loop.AddToStarted(*this);
    Log::Guard([this] { OnEnabled(); }, this);
}

void Component::TurnOff() {
    if (!std::exchange(_isOn, false))
        return;
    Log::Guard([this] { OnDisabled(); }, this);
}

void Component::OnDestroyRequested() {
    if (dynamic_cast<Engine::Transform*>(this))
        throw InvalidOperationError("An object cannot be without its transform.");
    SceneNode& node = *_node;
    TurnOff();
    StopAllRoutines();
    if (std::exchange(_isCreated, false))
        Log::Guard([this] { OnDestroyed(); }, this);
    // OnDisabled or OnDestroyed may have turned the component on again.
    _isOn = false;
    MarkDestroyed();
    Part<SceneLoop>().KeepUntilFrameEnds(Ref<Counted>(this));
    std::erase_if(
        node._components, [this](const Ref<Component>& component) { return component.Get() == this; });
    node.MarkTreeChanged();
}

}
