#pragma once

#include "avatar/view/CharacterView.h"
#include "player/preview/PlaygroundPreviewController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Beside the avatar that walks about, a second one shows how others see it. Each of two cameras leaves out
// one of them.
class RemotePlaygroundPreviewController final : public PlaygroundPreviewController {
public:
    // What only this way to look has.
    Engine::Handle<Engine::SceneNode> _root;
    Engine::Handle<Gameplay::Avatar::CharacterView> _remoteRepresentation;
    int _layerToHideFromMainCamera = 0;
    int _layerToHideFromPreviewCamera = 0;

    void Show(const AnimationSceneContext& context) override;
    void Hide(const AnimationSceneContext& context) override;

    // The object and all below it.
    static void SetLayerRecursively(Engine::SceneNode& object, int layer);

private:
    void OnRemoteReady();
};

}
