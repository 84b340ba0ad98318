/*
 * Small queries on scene nodes: pivot geometry, path names and layer masks.
 */
#include "foundation/scene/SceneExtensions.h"

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

using namespace Engine;

Extensions::PivotLocals Extensions::ComputePivotLocals(
    const Transform& self, const Handle<Transform>& pivot) {
    // The defaults, zero and the identity rotation, are what an object gets as its own pivot.
    if (!pivot)
        return {};
    const Vector3 forward = self.DirectionToLocal(pivot->Forward());
    const Vector3 up = self.DirectionToLocal(pivot->Up());
    return {self.ToLocal(pivot->Position()), Inverse(LookRotation(forward, up))};
}

std::string Extensions::GetFullName(const SceneNode& node) {
    std::string name = node.Name();
    // Walks upwards and prepends, so "Door" becomes "House/Door" and then "World/House/Door".
    for (const SceneNode* parent = node.Parent(); parent; parent = parent->Parent())
        name = parent->Name() + "/" + name;
    return name;
}

bool Extensions::Contains(LayerMask mask, std::string_view layerName) {
    const int layer = Part<Layers>().Find(layerName);
    // An unknown name gives a negative index, which must not reach the mask.
    return layer >= 0 && mask.Has(layer);
}

}
