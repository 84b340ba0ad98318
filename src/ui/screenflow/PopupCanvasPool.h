#pragma once

#include "engine/ui/Canvas.h"

#include <vector>

namespace Quenlow::ScreenFlow {

// A pool of canvases for popups that have none of their own. The canvases survive scene changes.
class PopupCanvasPool {
public:
    // Returns an active canvas: an idle one, or else a copy of the template. Without a template, a new canvas
    // has the settings of the root canvas.
    Engine::Canvas& Get(const Engine::Canvas& root, const Engine::Handle<Engine::Canvas>& canvasTemplate);

    void Release(Engine::Canvas& canvas);

private:
    std::vector<Engine::Handle<Engine::Canvas>> _idle;
};

}
