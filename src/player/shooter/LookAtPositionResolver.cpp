/*
 * Puts its object on the ray through the middle of the main camera's viewport, measured from the
 * current virtual camera's position; in frames without such a camera, the object stays where it
 * was.
 */
#include "player/shooter/LookAtPositionResolver.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;

void LookAtPositionResolver::OnStarted() {
    _main = Camera::Main();
    _cameraService = Utils::ServiceLocator::Get<CameraSystem::CameraService>();
}

void LookAtPositionResolver::OnFrame() {
    // During shutdown the service may be destroyed first.
    const Handle<VirtualCamera> camera = _cameraService ? _cameraService->GetCurrentCamera() : nullptr;
    if (camera)
        Transform().SetPosition(
            camera->Transform().Position() + _main->ViewportToRay({0.5f, 0.5f}).Direction * _distance);
}

}
