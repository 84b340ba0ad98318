#pragma once

#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

class MinimapView;
class MinimapWidgetView;

// Handles the buttons of the small map.
class MinimapWidgetController final : public Engine::Counted, public Engine::IDisposable {
public:
    MinimapWidgetController(MinimapWidgetView& widgetView, Engine::Handle<MinimapView> minimapView);

    void Dispose() override {}

private:
    void OnClose();
    void OnMap();
    // Opens the large map, which borrows the small one's view.
    void OnExpand();

    const Engine::Handle<MinimapWidgetView> _widgetView;
    const Engine::Handle<MinimapView> _minimapView;
};

}
