#include "ui/input/CameraControl.h"

#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

using namespace Engine;

void CameraControl::OnDisabled() {
    // A disabled component does not receive the end of the drag.
    _finger.reset();
    OnScreenControl::OnDisabled();
}

void CameraControl::OnBeginDrag(PointerEvent& event) {
    if (_finger)
        return;
    _finger = event.Id;
    _currentTouchPosition = event.Position;
    _screenScaler = Part<DeviceInfo>().ScreenSize();
}

void CameraControl::OnDrag(PointerEvent& event) {
    if (_finger != event.Id)
        return;
    _lastTouchPosition = std::exchange(_currentTouchPosition, event.Position);
    SendValueToControl((_currentTouchPosition - _lastTouchPosition) / _screenScaler);
}

void CameraControl::OnEndDrag(PointerEvent& event) {
    if (_finger != event.Id)
        return;
    _finger.reset();
    SendValueToControl(Vector2());
}

}
