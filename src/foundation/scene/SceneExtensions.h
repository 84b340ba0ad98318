#pragma once

#include "engine/scene/Layers.h"
#include "engine/scene/SceneNode.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

// The position of a pivot in the space of an object, and the inverse of its rotation there.
struct PivotLocals {
    Engine::Vector3 Position{0};
    Engine::Quaternion InverseRotation{1, 0, 0, 0};
};

// Without a pivot, the object itself is the pivot.
PivotLocals ComputePivotLocals(const Engine::Transform& self, const Engine::Handle<Engine::Transform>& pivot);

// The names of all objects from the root down to this one, as in "World/House/Door".
std::string GetFullName(const Engine::SceneNode& node);

// Whether the mask contains the layer of this name. False if there is no such layer.
bool Contains(Engine::LayerMask mask, std::string_view layerName);

}
