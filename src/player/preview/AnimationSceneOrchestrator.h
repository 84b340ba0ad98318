#pragma once

#include "engine/ui/DropDown.h"
#include "engine/values/OrderedMap.h"
#include "player/preview/PreviewModeController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Goes from one way to look at the avatar to another, as a drop-down says.
class AnimationSceneOrchestrator final : public Engine::Component {
public:
    enum class AnimationPreviewMode : int { FreeLook, Playground, RemotePlayground };

    AnimationSceneContext _context;
    // Its options stand in the order of the modes.
    Engine::Handle<Engine::DropDown> _previewModeDropdown;
    Engine::OrderedMap<AnimationPreviewMode, Engine::Handle<PreviewModeController>> _previewModeMapping;

    void SetPreviewMode(int previewMode);

    // By then the avatar has its own providers, which the first mode may replace.
    void OnStarted() override;

private:
    Engine::Handle<PreviewModeController> _currentPreviewController;
};

}
