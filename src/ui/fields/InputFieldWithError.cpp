#include "ui/fields/InputFieldWithError.h"

#include "engine/device/DeviceInfo.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;
using InputSystem::InputManager;
using Utils::ServiceLocator;

void InputFieldWithError::OnCreated() {
    SetError(false);
    _inputField->Selected().Subscribe(this, &InputFieldWithError::OnSelected);
    _inputField->Submitted().Subscribe(this, [this](const std::string&) { _isSubmitted = true; });
    _inputField->Deselected().Subscribe(this, &InputFieldWithError::OnDeselected);
}

void InputFieldWithError::SetError(bool status) {
    _errorBorder->Node().SetActive(status);
    if (_errorText)
        _errorText->Node().SetActive(status);
}

void InputFieldWithError::SetErrorMessage(std::string message) {
    SetError(true);
    if (_errorText)
        _errorText->SetText(std::move(message));
}

void InputFieldWithError::SetFocusAtOpening() {
    if (!Part<DeviceInfo>().IsPhone())
        _inputField->Focus();
    _hasFocusSinceOpening = _inputField->IsFocused();
}

void InputFieldWithError::OnSelected(const std::string& text) {
    _formerText = text;
    _isSubmitted = false;
    ServiceLocator::Get<InputManager>()->EnterTextInputMode();
}

void InputFieldWithError::OnDeselected(const std::string&) {
    _hasFocusSinceOpening = false;
    ServiceLocator::Get<InputManager>()->LeaveTextInputMode();
}

}
