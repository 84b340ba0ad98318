#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Disposable.h"

#include <map>

namespace QLCore::AudioSystem::SubSystems::SoftParenting {

// Lets objects go where others go without being their children: after each frame's updates they get the same
// position.
class SoftParenting final : public Engine::Component {
public:
    // From now on the child follows this parent, and no other.
    void Register(
        const Engine::Handle<Engine::Transform>& child, const Engine::Handle<Engine::Transform>& parent);
    void Unregister(const Engine::Handle<Engine::Transform>& child);

    void ClearAll() { _pairs.clear(); }

    void OnLate() override;

private:
    struct Pair {
        Engine::Handle<Engine::Transform> Child;
        Engine::Handle<Engine::Transform> Parent;
    };

    // By the child's id.
    std::map<int, Pair> _pairs;
};

// Owns the object that the following needs, which survives scene changes.
class SoftParentingController final : public Engine::Counted, public Engine::IDisposable {
public:
    SoftParentingController();

    const Engine::Handle<SoftParenting>& SoftParent() const { return _softParent; }

    void Dispose() override;

private:
    Engine::Handle<SoftParenting> _softParent;
};

}
