#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// Bends a figure to a target, after its animator has posed it. Those of bones further up come first, and
// limbs that reach after bones that turn.
class BoneConstraint : public Component {
public:
    const Handle<Engine::Transform>& Target() const { return _target; }

    void SetTarget(Handle<Engine::Transform> target) { _target = std::move(target); }

    // From 0, which changes nothing, to 1.
    float Weight() const { return _weight; }

    void SetWeight(float weight) { _weight = Clamp01(weight); }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // The bone that is to be where the target says.
    virtual const Handle<Engine::Transform>& Bent() const = 0;
    virtual bool IsLimb() const = 0;
    virtual void Bend() = 0;

private:
    friend class FigureLoop;

    // Whether there is anything to do in this frame.
    bool IsWanted() const;
    // Where it stands among the others.
    std::tuple<bool, int, int> Place() const;

    Handle<Engine::Transform> _target;
    float _weight = 1;
};

}
