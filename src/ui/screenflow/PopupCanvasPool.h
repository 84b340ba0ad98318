#pragma once

#include "engine/ui/Canvas.h"

#include <vector>

namespace Quenlow::ScreenFlow {

// Canvases for popups that have none of their own. They survive scene changes and are used again, the latest
// one first.
class PopupCanvasPool {
public:
    // Gives an active canvas: a free one, or else a copy of the template; without a template, one with the
    // settings of the root canvas.
    Engine::Canvas& Take(const Engine::Canvas& root, const Engine::Handle<Engine::Canvas>& original);

    void GiveBack(Engine::Canvas& canvas);

private:
    std::vector<Engine::Handle<Engine::Canvas>> _free;
};

}
