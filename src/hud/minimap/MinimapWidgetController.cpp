/*
 * Connects the three buttons of the small map to their effects. The constructor subscribes the
 * handlers, and clicks drive the rest: two of them collapse or reopen the map through the widget's
 * view, and the third asks the screen manager for the full-screen map.
 */
#include "hud/minimap/MinimapWidgetController.h"

#include "foundation/services/ServiceLocator.h"
#include "hud/minimap/MinimapWidgetView.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;
using Utils::ServiceLocator;

MinimapWidgetController::MinimapWidgetController(
    MinimapWidgetView& widgetView, Handle<MinimapView> minimapView)
    : _widgetView(widgetView)
    , _minimapView(std::move(minimapView)) {
    widgetView.OnCloseButtonClick().Subscribe(this, &MinimapWidgetController::OnClose);
    widgetView.OnExpandButtonClick().Subscribe(this, &MinimapWidgetController::OnExpand);
    widgetView.OnMapButtonClick().Subscribe(this, &MinimapWidgetController::OnMap);
}

void MinimapWidgetController::OnClose() {
    _widgetView->CloseMiniMap();
}

void MinimapWidgetController::OnMap() {
    _widgetView->OpenMiniMap();
}

void MinimapWidgetController::OnExpand() {
    // Passes the view along as the screen's argument, which MinimapScreen::Show reads as a
    // MinimapView.
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(
        ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig("MinimapScreen"), _minimapView);
}

}
