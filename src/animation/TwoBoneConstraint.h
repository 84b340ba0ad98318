#pragma once

#include "animation/BoneConstraint.h"

namespace Engine {

// Bends an arm or a leg so that its end reaches the target, as far as it can, and is turned like it.
class TwoBoneConstraint final : public BoneConstraint {
public:
    // The end of the limb: a hand or a foot. The two bones above it reach.
    const Handle<Engine::Transform>& Tip() const { return _tip; }

    void SetTip(Handle<Engine::Transform> tip) { _tip = std::move(tip); }

    // Where the elbow or knee points to. Without one it bends as the clip has it.
    const Handle<Engine::Transform>& Hint() const { return _hint; }

    void SetHint(Handle<Engine::Transform> hint) { _hint = std::move(hint); }

private:
    const Handle<Engine::Transform>& Bent() const override { return _tip; }

    bool IsLimb() const override { return true; }

    void Bend() override;

    Handle<Engine::Transform> _tip;
    Handle<Engine::Transform> _hint;
};

}
