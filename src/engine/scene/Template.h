#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// The template that the function builds: an object that no scene holds and that never wakes. It is built when
// it is first asked for, and the same one for all who name the function. Templates may name each other in
// circles, once their functions have added what is named.
SceneNode& TemplateOf(BuildFunction build);

// The component of this class on the template's root. Throws InvalidOperationError if there is none.
template <class T>
T& TemplateOf(BuildFunction build) {
    const Handle<T> component = TemplateOf(build).Get<T>();
    if (!component)
        throw InvalidOperationError("The template has no such component on its root.");
    return *component;
}

// Where a copy goes. Without a position it keeps the place that its template has, under the new parent.
struct Placement {
    Handle<SceneNode> Parent;
    std::optional<Vector3> Position;
    std::optional<Quaternion> Rotation;
};

// Builds another object by the function that built this one, and wakes it before the call returns. Under a
// parent that is still being built it wakes with the parent, so that its fields can be changed first.
SceneNode& Copy(const SceneNode& original, const Placement& placement = {});

inline SceneNode& Copy(const SceneNode& original, Handle<SceneNode> parent) {
    return Copy(original, Placement{std::move(parent)});
}

// The same for an object named by one of its components; gives that component of the copy.
template <class T>
    requires std::is_base_of_v<Component, T>
T& Copy(const T& original, const Placement& placement = {}) {
    return Copy(original.Node(), placement).template Require<T>();
}

template <class T>
    requires std::is_base_of_v<Component, T>
T& Copy(const T& original, Handle<SceneNode> parent) {
    return Copy(original, Placement{std::move(parent)});
}

}
