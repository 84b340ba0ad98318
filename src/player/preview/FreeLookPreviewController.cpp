#include "player/preview/FreeLookPreviewController.h"

#include "avatar/animation/MovementAnimationModule.h"
#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary::AnimationPreview {

using namespace Engine;
using Gameplay::Animation::MovementAnimationModule;

void FreeLookPreviewController::Show(const AnimationSceneContext& context) {
    _root->SetActive(true);
    // Without its motor, the avatar doesn't fall.
    context.Character->Get<CharacterMotor>()->SetEnabled(false);
    const auto module = context.Character->GetInChildren<MovementAnimationModule>();
    // PlaygroundPreviewController disables the module when it is hidden.
    module->SetEnabled(true);
    module->CurrentVelocityProvider = _uiAnimationController;
    module->CurrentGroundingInfoProvider = _uiAnimationController;
    context.Camera->SetClearMode(ClearMode::Color);
}

void FreeLookPreviewController::Hide(const AnimationSceneContext& context) {
    _root->SetActive(false);
    context.Character->Get<CharacterMotor>()->SetEnabled(true);
    context.Character->GetInChildren<MovementAnimationModule>()->UseDefaultProviders();
    context.Camera->SetClearMode(ClearMode::Sky);
}

}
