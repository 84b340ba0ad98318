#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Disposable.h"

#include <map>

namespace QLCore::AudioSystem::SubSystems::SoftParenting {

// Lets objects follow others without being their children: after each frame's updates, every child gets its
// parent's position.
class SoftParenting final : public Engine::Component {
public:
    // Makes the child follow this parent, in place of an earlier one.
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

    // The pairs by the id of the child.
    std::map<int, Pair> _pairs;
};

// Owns the object that carries the SoftParenting component and survives scene changes.
class SoftParentingController final : public Engine::Counted, public Engine::IDisposable {
public:
    SoftParentingController();

    const Engine::Handle<SoftParenting>& SoftParent() const { return _softParent; }

    void Dispose() override;

private:
    Engine::Handle<SoftParenting> _softParent;
};

}
