#include "ui/input/JoystickController.h"

#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

using namespace Engine;

void JoystickController::OnStarted() {
    _joystickMagnitude = (_background->Width() - _stick->Width()) / 2;
    _joystick->Node().SetActive(false);
    _stickNeutralPosition = _stick->AnchoredPosition();
}

void JoystickController::OnDisabled() {
    // A disabled component does not receive the end of the drag.
    if (_finger)
        Release();
}

void JoystickController::OnBeginDrag(PointerEvent& event) {
    if (_finger)
        return;
    _finger = event.Id;
    _canvasScreenProportion = _canvas->Size() / Part<DeviceInfo>().ScreenSize();
    _joystick->Node().SetActive(true);
    // The joystick appears where the finger touched the screen, not where it is by the time the drag begins.
    _joystick->SetAnchoredPosition(event.PressPosition * _canvasScreenProportion);
}

void JoystickController::OnDrag(PointerEvent& event) {
    if (_finger != event.Id)
        return;
    const Vector2 center = _joystick->AnchoredPosition();
    const Vector2 offset = event.Position * _canvasScreenProportion - center;
    const Vector2 inside = ClampLength(offset, _joystickMagnitude);
    if (_moveJoystickOnDrag)
        _joystick->SetAnchoredPosition(center + offset - inside);
    _stick->SetAnchoredPosition(_stickNeutralPosition + inside);
    SendValueToControl(inside / _joystickMagnitude);
}

void JoystickController::OnEndDrag(PointerEvent& event) {
    if (_finger == event.Id)
        Release();
}

void JoystickController::Release() {
    _finger.reset();
    _joystick->Node().SetActive(false);
    _stick->SetAnchoredPosition(_stickNeutralPosition);
    SendValueToControl(Vector2());
}

}
