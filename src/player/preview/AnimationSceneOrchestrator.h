#pragma once

#include "engine/ui/DropDown.h"
#include "engine/values/OrderedMap.h"
#include "player/preview/PreviewModeController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Switches between the preview modes by a drop-down.
class AnimationSceneOrchestrator final : public Engine::Component {
public:
    enum class AnimationPreviewMode : int { FreeLook, Playground, RemotePlayground };

    AnimationSceneContext _context;
    // Its options must have the order of the modes.
    Engine::Handle<Engine::DropDown> _previewModeDropdown;
    Engine::OrderedMap<AnimationPreviewMode, Engine::Handle<PreviewModeController>> _previewModeMapping;

    void SetPreviewMode(int previewMode);

    // Selects the first mode here, because the avatar sets its own providers when it is created.
    void OnStarted() override;

private:
    Engine::Handle<PreviewModeController> _currentPreviewController;
};

}
