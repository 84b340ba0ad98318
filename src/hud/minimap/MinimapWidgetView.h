#pragma once

#include "hud/minimap/MinimapView.h"
#include "hud/minimap/MinimapWidgetController.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The small map on the HUD. It can be collapsed to a single button.
class MinimapWidgetView final : public Engine::Component {
public:
    using Button = Engine::Handle<Tools::TweenButton>;

    // Everything except the button of the collapsed map.
    Engine::Handle<Engine::SceneNode> _group;
    Button _closeButton;
    // Opens the large map.
    Button _expandButton;
    // The button of the collapsed map.
    Button _mapButton;
    Engine::Handle<MinimapView> _minimapView;

    Engine::Ref<MinimapWidgetController> Controller;

    Engine::EventPort<void()>& OnCloseButtonClick() { return _closeButton->OnClick(); }

    Engine::EventPort<void()>& OnExpandButtonClick() { return _expandButton->OnClick(); }

    Engine::EventPort<void()>& OnMapButtonClick() { return _mapButton->OnClick(); }

    void OpenMiniMap() { SetOpen(true); }

    void CloseMiniMap() { SetOpen(false); }

    void OnCreated() override {
        Controller = Engine::Make<MinimapWidgetController>(*this, _minimapView);
        OpenMiniMap();
    }

private:
    void SetOpen(bool isOpen) {
        _mapButton->Node().SetActive(!isOpen);
        _group->SetActive(isOpen);
    }
};

}
