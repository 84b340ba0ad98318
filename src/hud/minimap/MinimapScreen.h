#pragma once

#include "engine/ui/ScrollArea.h"
#include "hud/minimap/MinimapView.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The full-screen map, which can be dragged and shows names. It borrows the view of the small map that opened
// it, and returns it when it closes if the small map still exists.
class MinimapScreen final : public ScreenFlow::ScreenBase {
public:
    // The stored settings of this screen.
    class ScreenPrefs {
    public:
        ScreenPrefs() = delete;

        static constexpr auto MINIMAP_SCREEN_NAME_ENABLED = "MinimapScreenNameEnabled";

        static bool NameEnabled();
        static void SetNameEnabled(bool isEnabled);
    };

    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<UI::TweenToggle> _toggleName;
    // The temporary parent of the borrowed view.
    Engine::Handle<Engine::Transform> _minimapAnchor;
    Engine::Handle<Engine::ScrollArea> _scrollRect;

    // The argument is a MinimapView.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void Close();

    void ToggleName(const bool& enable);

private:
    void Attach(MinimapView& view);
    void Detach();

    Engine::Handle<MinimapView> _minimapView;
    Engine::Handle<Engine::SceneNode> _lastMinimapParent;
    Engine::Vector2 _lastMinimapPosition;
};

}
