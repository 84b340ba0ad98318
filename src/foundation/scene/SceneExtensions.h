#pragma once

#include "engine/scene/Layers.h"
#include "engine/scene/SceneNode.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// A pivot seen from an object: where it is, and the inverse of how it is turned.
struct PivotLocals {
    Engine::Vector3 Position{0};
    Engine::Quaternion InverseRotation{1, 0, 0, 0};
};

// Without a pivot, the object itself.
PivotLocals ComputePivotLocals(const Engine::Transform& self, const Engine::Handle<Engine::Transform>& pivot);

// The names from the topmost object down to this one, as in "World/House/Door".
std::string GetFullName(const Engine::SceneNode& node);

// Whether the mask has the layer of this name; an unknown one it has not.
bool Contains(Engine::LayerMask mask, std::string_view layerName);

}
