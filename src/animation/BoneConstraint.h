#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// Base of constraints that move a bone towards a target after the animator has posed the figure. Constraints
// of bones higher in the figure are applied first, and those of limbs after all others.
class BoneConstraint : public Component {
public:
    const Handle<Engine::Transform>& Target() const { return _target; }

    void SetTarget(Handle<Engine::Transform> target) { _target = std::move(target); }

    // From 0, no effect, to 1, full effect.
    float Weight() const { return _weight; }

    void SetWeight(float weight) { _weight = Clamp01(weight); }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // The bone that the constraint moves to its target.
    virtual const Handle<Engine::Transform>& ConstrainedBone() const = 0;
    virtual bool IsLimb() const = 0;
    virtual void Apply() = 0;

private:
    friend class FigureLoop;

    bool HasEffect() const;
    // The key by which constraints are sorted.
    std::tuple<bool, int, int> SortKey() const;

    Handle<Engine::Transform> _target;
    float _weight = 1;
};

}
