#pragma once

#include "avatar/view/CharacterView.h"
#include "player/preview/PlaygroundPreviewController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Like the playground, with a second avatar that shows how other players see the first one. Each of two
// cameras hides one of them.
class RemotePlaygroundPreviewController final : public PlaygroundPreviewController {
public:
    // The objects that only this mode uses.
    Engine::Handle<Engine::SceneNode> _root;
    Engine::Handle<Gameplay::Avatar::CharacterView> _remoteRepresentation;
    int _layerToHideFromMainCamera = 0;
    int _layerToHideFromPreviewCamera = 0;

    void Show(const AnimationSceneContext& context) override;
    void Hide(const AnimationSceneContext& context) override;

    // Sets the layer of the object and of all objects below it.
    static void SetLayerRecursively(Engine::SceneNode& object, int layer);

private:
    void OnRemoteReady();
};

}
