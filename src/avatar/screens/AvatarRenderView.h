#pragma once

#include "engine/scene/SceneNode.h"
#include "world/items/CustomWalkItem.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using CustomWalk::AvatarCameraTarget;

// The cameras of a stage on which an avatar is shown, one for each part of it.
class AvatarRenderView final : public Engine::Component {
public:
    using ViewPoints = CustomWalk::CustomWalkItem::ViewPoints;

    Engine::OrderedMap<AvatarCameraTarget, Engine::Handle<Engine::SceneNode>> _cameras;
    // What each of them looks at.
    Engine::OrderedMap<AvatarCameraTarget, Engine::Handle<Engine::Transform>> _cameraTargets;

    void ActivateCamera(AvatarCameraTarget target);

    // Where they look, and where they stand: both within their parents.
    void ChangeTargets(const ViewPoints& newTargets, const ViewPoints& cameraPosition);
};

}
