#pragma once

#include "engine/values/OrderedMap.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::CustomWalk {

// The part of the avatar that the avatar editor shows.
enum class AvatarCameraTarget : int { FullBody, Torso, Legs, Head };

// A way of walking, and the type of body that goes with it.
class CustomWalkItem final : public ItemSystem::AItem {
public:
    using ViewPoints = Engine::OrderedMap<AvatarCameraTarget, Engine::Vector3>;

    Engine::Handle<Gameplay::Animation::PlayerCustomWalkAnimationData> _animationOverride;
    // The type of body; empty for the default one.
    std::string CustomRaceName;
    // The offset from a slot's attachment at which this body is placed.
    Engine::Vector3 AttachmentOffset;
    // The points at which the follow camera looks, on its lowest, middle and highest orbit.
    Engine::Vector3 CameraTargetBottomRigOffset{0, 2.05f, 0};
    Engine::Vector3 CameraTargetMiddleRigOffset{0, 1.65f, 0};
    Engine::Vector3 CameraTargetTopRigOffset{0, 1.65f, 0};
    Engine::Vector3 TextContainerAboveHeadPosition{0, 3, 0};
    // The points at which the avatar editor's cameras look for this body.
    ViewPoints EditAvatarCameraTarget;
    // The positions of the avatar editor's cameras for this body.
    ViewPoints EditAvatarCameraPosition;

    const Engine::Handle<Gameplay::Animation::PlayerCustomWalkAnimationData>& Animation() const {
        return _animationOverride;
    }

    int ItemIdOffsetTimes() const override { return 9; }
};

}
