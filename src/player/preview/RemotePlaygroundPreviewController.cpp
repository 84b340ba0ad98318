#include "player/preview/RemotePlaygroundPreviewController.h"

#include "engine/core/Runtime.h"
#include "engine/scene/Layers.h"

namespace Quenlow::Zimbary::AnimationPreview {

using namespace Engine;

void RemotePlaygroundPreviewController::Show(const AnimationSceneContext& context) {
    PlaygroundPreviewController::Show(context);
    _root->SetActive(true);
    _remoteRepresentation->Transform().SetPosition(_spawnPoint->Position());
    SetLayerRecursively(*context.Character, _layerToHideFromMainCamera);
    _remoteRepresentation->OnAvatarReady().Subscribe(this, &RemotePlaygroundPreviewController::OnRemoteReady);
}

void RemotePlaygroundPreviewController::Hide(const AnimationSceneContext& context) {
    PlaygroundPreviewController::Hide(context);
    SetLayerRecursively(*context.Character, Part<Layers>().Find("Default"));
    _root->SetActive(false);
}

void RemotePlaygroundPreviewController::OnRemoteReady() {
    SetLayerRecursively(_remoteRepresentation->Node(), _layerToHideFromPreviewCamera);
}

void RemotePlaygroundPreviewController::SetLayerRecursively(SceneNode& object, int layer) {
    object.SetLayer(layer);
    for (int i = 0; i < object.ChildCount(); ++i)
        SetLayerRecursively(object.Child(i), layer);
}

}
