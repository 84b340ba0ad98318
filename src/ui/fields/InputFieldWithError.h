#pragma once

#include "engine/ui/TextField.h"
#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// A text field that can show an error. While it is selected, the keys do not control the avatar.
class InputFieldWithError final : public Engine::UiComponent {
public:
    Engine::Handle<Engine::TextField> _inputField;
    Engine::Handle<Engine::UiText> _placeholderText;
    Engine::Handle<Engine::UiImage> _errorBorder;
    // May be none: then an error shows only the border.
    Engine::Handle<Engine::UiText> _errorText;

    const std::string& Text() const { return _inputField->Text(); }

    void SetText(std::string text) { _inputField->SetText(std::move(text)); }

    const std::string& Placeholder() const { return _placeholderText->Text(); }

    void SetPlaceholder(std::string text) { _placeholderText->SetText(std::move(text)); }

    // Shows or hides the error. Its message stays.
    void SetError(bool status);
    // Shows the error with this message.
    void SetErrorMessage(std::string message);

    void SetFocus() { _inputField->Focus(); }

    // Lets the player type at once into a form that has just opened or begins anew, if this is its first
    // field. Not on a phone, where the focus would open a keyboard that covers half of the form.
    void SetFocusAtOpening();

    // Whether the player has done nothing in the form yet: the field has the focus since the form opened, and
    // its text is unchanged.
    bool IsFormUntouched() const { return _hasFocusSinceOpening && Text() == _formerText; }

    void SetInteractable(bool interactable) { _inputField->SetInteractable(interactable); }

    // Passes the field's text.
    Engine::EventPort<void(const std::string&)>& OnValueChanged() { return _inputField->Changed(); }

    // Passes the field's text.
    Engine::EventPort<void(const std::string&)>& OnEndEdit() { return _inputField->EditEnded(); }

    // Whether the latest edit has left the text as it was and was not submitted, for instance because the
    // player cancelled it. Known when OnEndEdit is raised.
    bool IsEditCancelled() const { return !_isSubmitted && Text() == _formerText; }

    void OnCreated() override;

private:
    void OnSelected(const std::string& text);
    void OnDeselected(const std::string&);

    // The text that the field had when it was last selected.
    std::string _formerText;
    // Whether the text has been submitted since then.
    bool _isSubmitted = false;
    bool _hasFocusSinceOpening = false;
};

}
