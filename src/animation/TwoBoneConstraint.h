#pragma once

#include "animation/BoneConstraint.h"

namespace Engine {

// Bends an arm or a leg so that its end reaches the target, as far as the limb is long enough, and takes its
// rotation.
class TwoBoneConstraint final : public BoneConstraint {
public:
    // The end of the limb, a hand or a foot. The two bones above it bend.
    const Handle<Engine::Transform>& Tip() const { return _tip; }

    void SetTip(Handle<Engine::Transform> tip) { _tip = std::move(tip); }

    // The elbow or knee points towards the hint. Without one, the clip determines the direction.
    const Handle<Engine::Transform>& Hint() const { return _hint; }

    void SetHint(Handle<Engine::Transform> hint) { _hint = std::move(hint); }

private:
    const Handle<Engine::Transform>& ConstrainedBone() const override { return _tip; }

    bool IsLimb() const override { return true; }

    void Apply() override;

    Handle<Engine::Transform> _tip;
    Handle<Engine::Transform> _hint;
};

}
