#include "player/preview/AnimationSceneOrchestrator.h"

namespace Quenlow::Zimbary::AnimationPreview {

void AnimationSceneOrchestrator::OnStarted() {
    _previewModeDropdown->Changed().Subscribe(this, &AnimationSceneOrchestrator::SetPreviewMode);
    SetPreviewMode(_previewModeDropdown->Value());
}

void AnimationSceneOrchestrator::SetPreviewMode(int previewMode) {
    if (_currentPreviewController)
        _currentPreviewController->Hide(_context);
    if (const auto* const next = _previewModeMapping.Find(static_cast<AnimationPreviewMode>(previewMode))) {
        (*next)->Show(_context);
        _currentPreviewController = *next;
    }
}

}
