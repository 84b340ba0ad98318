#pragma once

#include "engine/values/OrderedMap.h"
#include "world/animation/PlayerAnimationData.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::CustomWalk {

// What the avatar's editor looks at.
enum class AvatarCameraTarget : int { FullBody, Torso, Legs, Head };

// A way to walk, and with it the kind of body that walks so.
class CustomWalkItem final : public ItemSystem::AItem {
public:
    using ViewPoints = Engine::OrderedMap<AvatarCameraTarget, Engine::Vector3>;

    Engine::Handle<Gameplay::Animation::PlayerCustomWalkAnimationData> _animationOverride;
    // Empty for the usual one.
    std::string CustomRaceName;
    // How much higher or further back this body sits.
    Engine::Vector3 AttachmentOffset;
    // Where the follow camera looks, from its lowest to its highest way around.
    Engine::Vector3 CameraTargetBottomRigOffset{0, 2.05f, 0};
    Engine::Vector3 CameraTargetMiddleRigOffset{0, 1.65f, 0};
    Engine::Vector3 CameraTargetTopRigOffset{0, 1.65f, 0};
    Engine::Vector3 TextContainerAboveHeadPosition{0, 3, 0};
    // The editor's cameras for this body: where they look, and where they stand.
    ViewPoints EditAvatarCameraTarget;
    ViewPoints EditAvatarCameraPosition;

    const Engine::Handle<Gameplay::Animation::PlayerCustomWalkAnimationData>& Animation() const {
        return _animationOverride;
    }

    int ItemIdOffsetTimes() const override { return 9; }
};

}
