#pragma once

#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

class MinimapView;
class MinimapWidgetView;

// Does what the buttons of the small map ask for.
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
