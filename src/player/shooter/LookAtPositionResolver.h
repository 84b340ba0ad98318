#pragma once

#include "engine/graphics/Camera.h"
#include "player/cameras/CameraService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Keeps its object in the centre of the view, as the target at which an avatar aims.
class LookAtPositionResolver final : public Engine::Component {
public:
    // The distance from the live virtual camera.
    float _distance = 20;

    void OnStarted() override;
    void OnFrame() override;

private:
    Engine::Handle<Engine::Camera> _main;
    Engine::Handle<CameraSystem::CameraService> _cameraService;
};

}
