#include "player/preview/PlaygroundPreviewController.h"

#include "avatar/animation/MovementAnimationModule.h"

namespace Quenlow::Zimbary::AnimationPreview {

using Gameplay::Animation::MovementAnimationModule;

void PlaygroundPreviewController::Show(const AnimationSceneContext& context) {
    _playground->SetActive(true);
    context.Character->Transform().SetPosition(_spawnPoint->Position());
    context.Character->GetInChildren<MovementAnimationModule>()->SetEnabled(true);
}

void PlaygroundPreviewController::Hide(const AnimationSceneContext& context) {
    _playground->SetActive(false);
    context.Character->GetInChildren<MovementAnimationModule>()->SetEnabled(false);
}

}
