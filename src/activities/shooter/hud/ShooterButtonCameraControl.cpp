#include "activities/shooter/hud/ShooterButtonCameraControl.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;

void ShooterButtonCameraControl::OnStarted() {
    _joystickMagnitude = _joystickBorderAdjustment + (_background->Width() - _stick->Width()) / 2;
    _stickNeutralPosition = _stick->AnchoredPosition();
}

void ShooterButtonCameraControl::OnDisabled() {
    CameraControl::OnDisabled();
    if (HasStarted())
        _stick->SetAnchoredPosition(_stickNeutralPosition);
}

void ShooterButtonCameraControl::OnDrag(PointerEvent& event) {
    CameraControl::OnDrag(event);
    const std::optional<Vector2> place = _background->ScreenToLocal(event.Position, event.PressCamera);
    if (place && IsDraggedBy(event))
        _stick->SetAnchoredPosition(
            _stickNeutralPosition + ClampLength(*place - _stickNeutralPosition, _joystickMagnitude));
}

void ShooterButtonCameraControl::OnEndDrag(PointerEvent& event) {
    if (IsDraggedBy(event))
        _stick->SetAnchoredPosition(_stickNeutralPosition);
    CameraControl::OnEndDrag(event);
}

}
