#include "content/avatar/Rigging.h"

#include "avatar/view/PlayerRigging.h"
#include "content/avatar/Anatomy.h"
#include "player/shooter/LookAtPositionResolver.h"

namespace Content::Avatar {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Player::PlayerRigging;
using Quenlow::Zimbary::Gameplay::Shooter::LookAtPositionResolver;

void AddRigging(SceneNode& figure) {
    SceneNode& root = figure.AddChild("Rigging");
    auto& rigging = root.Add<PlayerRigging>();
    SceneNode& target = root.AddChild("Aim");
    target.SetActive(false);
    target.Add<LookAtPositionResolver>();
    rigging._shooterTarget = target;

    const auto boneOf = [&](Bone bone) -> Engine::Transform& {
        return figure.FindDescendant(NameOf(bone))->Transform();
    };
    // Arms hang down in the rest pose, so they aim with their -y axis.
    const auto addAim = [&](std::string name, Bone bone, const Vector3& axis) {
        auto& aim = root.AddChild(std::move(name)).Add<AimConstraint>();
        aim.SetBone(boneOf(bone));
        aim.SetAxis(axis);
        aim.SetTarget(target.Transform());
        return Handle<AimConstraint>(aim);
    };
    rigging._headAimConstraint = addAim("Head", Bone::Head, Axis::Forward);
    rigging._chestAimConstraint = addAim("Chest", Bone::Chest, Axis::Forward);
    rigging._rightShoulderConstraint = addAim("Shoulder", Bone::RightArm, -Axis::Up);
    // The upper arm points outwards and down, so that the player sees the weapon beside his head.
    rigging._rightShoulderConstraint->SetOffset({15, 0, 45});
    rigging._rightArmConstraint = addAim("Arm", Bone::RightForearm, -Axis::Up);
    // Holds the weapon upright.
    rigging._rightArmConstraint->SetOffset({0, 35, 0});
    rigging._right2HConstraint = addAim("Both hands", Bone::RightArm, -Axis::Up);

    // The left hand reaches for a grip on the thing that the right hand holds.
    SceneNode& held = *figure.FindDescendant(NameOf(Bone::RightHand));
    auto& reach = root.AddChild("Left hand").Add<TwoBoneConstraint>();
    reach.SetTip(boneOf(Bone::LeftHand));
    reach.SetTarget(held.AddChild("Left grip").Transform());
    reach.SetHint(figure.FindDescendant(NameOf(Bone::Chest))->AddChild("Left elbow").Transform());
    rigging._left2HConstraint = reach;
}

}
