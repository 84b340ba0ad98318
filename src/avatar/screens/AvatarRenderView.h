#pragma once

#include "engine/scene/SceneNode.h"
#include "world/items/CustomWalkItem.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using CustomWalk::AvatarCameraTarget;

// Switches between the cameras of a stage on which an avatar is shown, one for each part of the avatar.
class AvatarRenderView final : public Engine::Component {
public:
    using ViewPoints = CustomWalk::CustomWalkItem::ViewPoints;

    Engine::OrderedMap<AvatarCameraTarget, Engine::Handle<Engine::SceneNode>> _cameras;
    // The point that each camera looks at.
    Engine::OrderedMap<AvatarCameraTarget, Engine::Handle<Engine::Transform>> _cameraTargets;

    void ActivateCamera(AvatarCameraTarget target);

    // Moves the points that the cameras look at, and the cameras. Positions are local.
    void ChangeTargets(const ViewPoints& newTargets, const ViewPoints& cameraPosition);
};

}
