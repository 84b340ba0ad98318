#include "avatar/view/PlayerRigging.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;

void PlayerRigging::StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float duration) {
    StopRoutine(_blend);
    _shooterTarget->SetActive(true);
    if (item.IsTwoHanded) {
        PlaceHands(item);
        _blend = StartRoutine(BlendIn(duration));
        return;
    }
    _headAimConstraint->SetWeight(1);
    _chestAimConstraint->SetWeight(1);
    _rightShoulderConstraint->SetWeight(1);
    _rightArmConstraint->SetWeight(1);
}

void PlayerRigging::LeaveShooterMode() {
    StopRoutine(_blend);
    ReleaseConstraints();
    _shooterTarget->SetActive(false);
}

void PlayerRigging::ReleaseConstraints() {
    for (BoneConstraint* const constraint : std::initializer_list<BoneConstraint*>{_headAimConstraint.Get(),
             _chestAimConstraint.Get(), _rightShoulderConstraint.Get(), _rightArmConstraint.Get(),
             _right2HConstraint.Get(), _left2HConstraint.Get()})
        constraint->SetWeight(0);
}

void PlayerRigging::PlaceHands(const ItemSystem::Weapon::WeaponItem& item) {
    _right2HConstraint->SetOffset(item.RightHandConstraintOffset);
    const auto place = [](const Handle<Engine::Transform>& object, const Vector3& position,
                           const Vector3& degrees) {
        object->SetLocalPosition(position);
        object->SetLocalEuler(degrees);
    };
    place(_left2HConstraint->Target(), item.LeftHandTargetPosition, item.LeftHandTargetRotation);
    place(_left2HConstraint->Hint(), item.LeftHandHintPosition, item.LeftHandHintRotation);
}

Routine PlayerRigging::BlendIn(float duration) {
    float passed = 0;
    while (true) {
        const float weight = Clamp01(_animationCurve.Evaluate(duration > 0 ? Clamp01(passed / duration) : 1));
        _headAimConstraint->SetWeight(weight);
        _chestAimConstraint->SetWeight(weight);
        _right2HConstraint->SetWeight(weight);
        _left2HConstraint->SetWeight(weight);
        if (passed >= duration)
            co_return;
        co_await NextFrame();
        passed += Clock::FrameDuration();
    }
}

}
