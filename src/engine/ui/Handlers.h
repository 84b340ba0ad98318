#pragma once

#include "engine/core/Log.h"
#include "engine/scene/SceneNode.h"

// How events reach the components that implement the interfaces of PointerEvent.h.
namespace Engine {

// Whether an object has an enabled component that handles such events.
template <class T>
bool HasHandler(const SceneNode& node) {
    bool isFound = false;
    node.Visit<T>([&](T& handler) {
        const auto* const component = dynamic_cast<const Component*>(&handler);
        isFound = component && component->IsOn();
        return isFound;
    });
    return isFound;
}

// The nearest object, from this one upwards, that handles such events, or none.
template <class T>
Handle<SceneNode> FindHandler(const Handle<SceneNode>& from) {
    for (SceneNode* node = from.Get(); node; node = node->Parent()) {
        if (HasHandler<T>(*node))
            return node;
    }
    return nullptr;
}

// Calls all enabled components of one object that handle such events.
template <class T, class... Arguments>
void NotifyHandlers(const Handle<SceneNode>& node, void (T::*callback)(Arguments...),
    std::type_identity_t<Arguments>... arguments) {
    if (!node)
        return;
    for (const Handle<T>& handler : node->GetAll<T>()) {
        const Handle<Component> component = handler.template As<Component>();
        if (component && component->IsOn())
            Log::Guard([&] { (handler.Get()->*callback)(arguments...); }, component.Get());
    }
}

}
