/*
 * Copies the parents' positions to the registered children late in the frame and leaves rotation,
 * scale and hierarchy alone. The controller creates the kept scene object that carries the pairs,
 * and destroys it on disposal.
 */
#include "audio/following/SoftParenting.h"

#include "engine/scene/Scene.h"

namespace QLCore::AudioSystem::SubSystems::SoftParenting {

void SoftParenting::Register(
    const Engine::Handle<Engine::Transform>& child, const Engine::Handle<Engine::Transform>& parent) {
    // The child's id is the key, so a second call replaces the parent instead of adding a pair.
    _pairs[child->Id()] = {child, parent};
}

void SoftParenting::Unregister(const Engine::Handle<Engine::Transform>& child) {
    if (child)
        _pairs.erase(child->Id());
}

void SoftParenting::OnLate() {
    // An entry goes as soon as its child or parent is gone, which also covers children destroyed
    // before Unregister could read their id.
    std::erase_if(_pairs, [](const auto& entry) {
        const auto& [child, parent] = entry.second;
        if (!child || !parent)
            return true;
        child->SetPosition(parent->Position());
        return false;
    });
}

SoftParentingController::SoftParentingController() {
    Engine::SceneNode& node = Engine::NewNode("[AudioSystem] SoftParenting");
    Engine::Part<Engine::Scenes>().Keep(node);
    _softParent = node.Add<SoftParenting>();
}

void SoftParentingController::Dispose() {
    if (!_softParent)
        return;
    _softParent->ClearAll();
    Engine::Destroy(_softParent->Node());
}

}
