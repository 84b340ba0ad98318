#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// The template that the function builds: an object that no scene holds and that never wakes. It is built at
// the first call with this function; later calls return the same template. Two templates may refer to each
// other, if each function adds the component that the other one refers to before it asks for the other
// template.
SceneNode& TemplateOf(BuildFunction build);

// The component of this class on the template's root. Throws InvalidOperationError if there is none.
template <class T>
T& TemplateOf(BuildFunction build) {
    const Handle<T> component = TemplateOf(build).Get<T>();
    if (!component)
        throw InvalidOperationError("The template has no such component on its root.");
    return *component;
}

// The place of a copy in the world. Without a position or rotation, the copy has the one that its template
// has, relative to the new parent.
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

// Copies the object of this component, and returns the component of the copy.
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
