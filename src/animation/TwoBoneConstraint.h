#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

// Bends an arm or a leg so that its end reaches a target and is turned like it.
class TwoBoneConstraint final : public Component {
public:
    // The end of the limb: a hand or a foot. The two bones above it reach.
    const Handle<Engine::Transform>& Tip() const { return _tip; }

    void SetTip(Handle<Engine::Transform> tip) { _tip = std::move(tip); }

    const Handle<Engine::Transform>& Target() const { return _target; }

    void SetTarget(Handle<Engine::Transform> target) { _target = std::move(target); }

    // Where the elbow or knee points to. Without one it bends as it already does.
    const Handle<Engine::Transform>& Hint() const { return _hint; }

    void SetHint(Handle<Engine::Transform> hint) { _hint = std::move(hint); }

    // From 0, which changes nothing, to 1.
    float Weight() const { return _weight; }

    void SetWeight(float weight) { _weight = Clamp01(weight); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Handle<Engine::Transform> _tip;
    Handle<Engine::Transform> _target;
    Handle<Engine::Transform> _hint;
    float _weight = 1;
};

}
