/*
 * Switches the stage to one camera and repositions cameras and their targets, both looked up by
 * the same key.
 */
#include "avatar/screens/AvatarRenderView.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

void AvatarRenderView::ActivateCamera(AvatarCameraTarget target) {
    // Turning all cameras off first means the previous one need not be remembered.
    for (const auto& [other, camera] : _cameras)
        camera->SetActive(false);
    _cameras.At(target)->SetActive(true);
}

void AvatarRenderView::ChangeTargets(const ViewPoints& newTargets, const ViewPoints& cameraPosition) {
    // Targets that are not listed keep their position.
    for (const auto& [target, position] : newTargets)
        _cameraTargets.At(target)->SetLocalPosition(position);
    for (const auto& [target, position] : cameraPosition)
        _cameras.At(target)->Transform().SetLocalPosition(position);
}

}
