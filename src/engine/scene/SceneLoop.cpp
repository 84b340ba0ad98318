#include "engine/scene/SceneLoop.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

namespace Engine {

void SceneLoop::RunStarted() {
    if (Runtime::Current().IsQuitting()) {
        // What new components need may be gone already.
        std::exchange(_toStart, {});
        return;
    }
    // Started callbacks can make more components, which are started in this phase too.
    for (std::size_t i = 0; i < _toStart.size(); ++i) {
        const Ref<Component> component = _toStart[i];
        if (!component->_isOn || std::exchange(component->_isStarted, true))
            continue;
        Log::Guard([&] { component->OnStarted(); }, component.Get());
    }
    // Releasing the list may delete a component, whose destructor may add new ones.
    std::exchange(_toStart, {});
}

void SceneLoop::AddToCallbacks(Component& component) {
    if (component._callbacks & Component::Step)
        _step.Added.push_back(&component);
    if (component._callbacks & Component::Frame)
        _frame.Added.push_back(&component);
    if (component._callbacks & Component::Late)
        _late.Added.push_back(&component);
}

bool SceneLoop::ComesBefore(const Component* a, const Component* b) {
    return a->_order != b->_order ? a->_order < b->_order : a->Id() < b->Id();
}

void SceneLoop::Run(CallbackList& list, void (Component::*callback)()) {
    if (!list.Added.empty()) {
        std::ranges::sort(list.Added, ComesBefore);
        std::vector<Component*> merged;
        merged.reserve(list.Components.size() + list.Added.size());
        std::ranges::merge(list.Components, list.Added, std::back_inserter(merged), ComesBefore);
        list.Components = std::move(merged);
        list.Added.clear();
    }
    // Nothing is added to this list or taken from it while it is walked.
    const std::size_t count = list.Components.size();
    for (std::size_t i = 0; i < count; ++i) {
        Component* const component = list.Components[i];
        if (!component->_isOn || !component->_isStarted)
            continue;
        Log::Guard([&] { (component->*callback)(); }, component);
    }
}

void SceneLoop::DestroyRequested() {
    for (std::size_t i = 0; i < _toDestroy.size(); ++i) {
        if (const Ref<Object> object = _toDestroy[i].Hold())
            DestroyNow(*object);
    }
    _toDestroy.clear();
}

void SceneLoop::ReleaseDestroyed() {
    const auto hasGone = [](const Component* component) { return component->IsDestroyed(); };
    // Releasing these objects can destroy more of them.
    while (!_destroyed.empty()) {
        for (CallbackList* list : {&_step, &_frame, &_late}) {
            std::erase_if(list->Components, hasGone);
            std::erase_if(list->Added, hasGone);
        }
        std::exchange(_destroyed, {});
    }
}

}
