#pragma once

#include "engine/ui/Canvas.h"
#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenConfig.h"

#include <vector>

namespace Quenlow::ScreenFlow {

// The screens and popups that can be triggered by name, and the canvas template of the popups.
class ScreenManagerConfig final : public Engine::DataAsset {
public:
    std::vector<Engine::Handle<ScreenConfig>> Screens;
    std::vector<Engine::Handle<PopupConfig>> Popups;
    // The template of the canvases that popups get, or none for canvases like the manager's own.
    Engine::Handle<Engine::Canvas> OverridePopupCanvasTemplate;
};

}
