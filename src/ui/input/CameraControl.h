#pragma once

#include "engine/ui/OnScreenControl.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

// An area in which drags turn the camera: it writes the movement of the finger, as a fraction of the screen,
// to an input control. Only the finger that began the drag counts.
class CameraControl : public Engine::OnScreenControl,
                      public Engine::IBeginDragHandler,
                      public Engine::IDragHandler,
                      public Engine::IEndDragHandler {
public:
    std::string _controlPath;

    const std::string& ControlPathInternal() const override { return _controlPath; }

    void OnDisabled() override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

protected:
    bool IsDraggedBy(const Engine::PointerEvent& event) const { return _finger == event.Id; }

private:
    Engine::Vector2 _lastTouchPosition;
    Engine::Vector2 _currentTouchPosition;
    // The screen's size in pixels.
    Engine::Vector2 _screenScaler;
    std::optional<int> _finger;
};

}
