#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

// A ray from a camera that goes through whatever the camera leaves out, to what one sees there.
class SeenRay {
public:
    // All is seen if there is no camera.
    SeenRay(const Engine::Handle<Engine::Camera>& camera, const Engine::Ray& ray);

    // The part of the ray on which the camera draws scenery.
    const Engine::Ray& Line() const { return _line; }

    // Whether the camera draws what the collider belongs to.
    bool Shows(const Engine::Collider& collider) const;

private:
    Engine::Ray _line;
    Engine::Vector3 _eye{};
    Engine::Handle<Engine::ClearView> _view;
    // Whether the camera shows only the wall beside the rooms there.
    bool _endsAtWall = false;
};

}
