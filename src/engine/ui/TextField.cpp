#include "engine/ui/TextField.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/device/Clipboard.h"
#include "engine/ui/ControlSelection.h"
#include "engine/ui/UiEvents.h"
#include "engine/values/Text.h"

namespace Engine {

namespace {

// How long the caret is visible, and then invisible, in seconds.
constexpr double BlinkTime = 0.5;

}

void TextField::SetText(std::string text, Notify notify) {
    if (_text == text)
        return;
    _text = std::move(text);
    const std::size_t length = ToUtf32(_text).size();
    _caret = std::min(_caret, length);
    _selectionStart = std::min(_selectionStart, length);
    ShowText();
    if (notify == Notify::Listeners)
        _changed.Raise(_text);
}

void TextField::SetContent(TextContent content) {
    _content = content;
    ShowText();
}

void TextField::SetTextComponent(Handle<UiText> text) {
    _textComponent = std::move(text);
    ShowText();
}

void TextField::SetPlaceholder(Handle<Graphic> placeholder) {
    _placeholder = std::move(placeholder);
    ShowText();
}

void TextField::ShowText() {
    if (_textComponent) {
        _textComponent->SetWraps(false);
        _textComponent->SetText(
            _content == TextContent::Masked ? std::string(ToUtf32(_text).size(), '*') : _text);
    }
    if (_placeholder)
        _placeholder->SetEnabled(_text.empty());
    ShowCaret();
}

void TextField::ShowCaret() {
    if (!_textComponent || Node().IsAsleep())
        return;
    if (!_isFocused) {
        _textComponent->SetMarking(std::nullopt);
        return;
    }
    UiText::Marking marking;
    marking.First = std::min(_caret, _selectionStart);
    marking.End = std::max(_caret, _selectionStart);
    if (std::fmod(Clock::RealTime() - _blinkStart, 2 * BlinkTime) < BlinkTime)
        marking.Caret = _caret;
    _textComponent->SetMarking(marking);
}

void TextField::KeepCaretInView() {
    const Engine::Rectangle* const window = _textComponent ? _textComponent->Rectangle().Parent() : nullptr;
    if (!window || window == &Rectangle())
        return;
    Engine::Rectangle& text = _textComponent->Rectangle();
    Vector2 shift = text.AnchoredPosition();
    shift.x = 0;
    if (_isFocused) {
        const TextLayout& layout = _textComponent->Lines();
        const float caret = layout.PlaceOf(_caret).x;
        const float width = text.Width();
        // No more text is hidden on the left than the width asks for.
        const float least = std::min(width - layout.PlaceOf(layout.CharacterCount()).x, 0.0f);
        shift.x = std::max({std::min(text.AnchoredPosition().x, width - caret), least, -caret});
    }
    if (shift != text.AnchoredPosition())
        text.SetAnchoredPosition(shift);
}

void TextField::Focus() {
    if (IsInteractable())
        Part<UiEvents>().Select(&Node());
}

void TextField::LeaveFocus() {
    if (_isFocused)
        Part<UiEvents>().Select(nullptr);
}

void TextField::Cancel() {
    if (!_isFocused)
        return;
    const Handle<TextField> self(this);
    SetText(_formerText);
    if (self)
        LeaveFocus();
}

std::string TextField::SelectedText() const {
    const std::size_t first = std::min(_caret, _selectionStart);
    return ToUtf8(
        std::u32string_view(ToUtf32(_text)).substr(first, std::max(_caret, _selectionStart) - first));
}

void TextField::MoveCaret(std::size_t position, bool isSelecting) {
    _caret = std::min(position, ToUtf32(_text).size());
    if (!isSelecting)
        _selectionStart = _caret;
    _blinkStart = Clock::RealTime();
    ShowCaret();
    KeepCaretInView();
}

void TextField::Replace(std::u32string_view typed) {
    std::u32string text = ToUtf32(_text);
    const std::size_t first = std::min(_caret, _selectionStart);
    text.erase(first, std::max(_caret, _selectionStart) - first);
    std::size_t place = first;
    for (const char32_t code : typed) {
        if (code >= U' ')
            text.insert(place++, 1, code);
    }
    const std::string changed = ToUtf8(text);
    // The caret is set first, since handlers of Changed may set another text.
    _caret = _selectionStart = place;
    if (changed != _text)
        SetText(changed);
    MoveCaret(_caret, false);
}

void TextField::OnKey(const KeyEvent& event) {
    if (!_isFocused || !IsInteractable())
        return;
    if (event.Key.empty()) {
        Replace(ToUtf32(event.Text));
        return;
    }
    const std::string& key = event.Key;
    const bool isSelecting = event.HasShift;
    const bool hasSelection = _caret != _selectionStart;
    if (key == "leftArrow") {
        MoveCaret(
            hasSelection && !isSelecting ? std::min(_caret, _selectionStart) : _caret - (_caret > 0 ? 1 : 0),
            isSelecting);
    } else if (key == "rightArrow") {
        MoveCaret(hasSelection && !isSelecting ? std::max(_caret, _selectionStart) : _caret + 1, isSelecting);
    } else if (key == "home") {
        MoveCaret(0, isSelecting);
    } else if (key == "end") {
        MoveCaret(std::u32string::npos, isSelecting);
    } else if (key == "backspace" || key == "delete") {
        if (!hasSelection)
            MoveCaret(key == "delete" ? _caret + 1 : _caret - (_caret > 0 ? 1 : 0), true);
        Replace({});
    } else if (key == "a" && event.HasControl) {
        MoveCaret(0, false);
        MoveCaret(std::u32string::npos, true);
    } else if ((key == "c" || key == "x") && event.HasControl) {
        // Masked text, such as a password, must not reach the clipboard.
        if (!hasSelection || _content == TextContent::Masked)
            return;
        Part<Clipboard>().SetText(SelectedText());
        if (key == "x")
            Replace({});
    } else if (key == "v" && event.HasControl) {
        Replace(ToUtf32(Part<Clipboard>().Text()));
    } else if (key == "tab" || key == "upArrow" || key == "downArrow") {
        Part<ControlSelection>().LeaveTextField(event);
    } else if (key == "enter" || key == "numpadEnter") {
        Submit();
    } else if (key == "escape") {
        Cancel();
    }
}

void TextField::Submit() {
    const Handle<TextField> self(this);
    _submitted.Raise(_text);
    if (self)
        LeaveFocus();
}

std::size_t TextField::IndexAt(const PointerEvent& event) const {
    if (!_textComponent)
        return 0;
    const Engine::Rectangle& rectangle = _textComponent->Rectangle();
    const std::optional<Vector2> point = rectangle.ScreenToLocal(event.Position, event.PressCamera);
    if (!point)
        return _caret;
    return _textComponent->Lines().IndexAt(*point - Vector2(rectangle.Area().X, rectangle.Area().Max().y));
}

void TextField::OnEnabled() {
    Selectable::OnEnabled();
    ShowText();
}

void TextField::OnDisabled() {
    // A disabled component does not get OnDeselect.
    if (_isFocused)
        OnDeselect();
    Selectable::OnDisabled();
}

void TextField::OnFrame() {
    if (!_isFocused)
        return;
    ShowCaret();
    // The width may have changed.
    KeepCaretInView();
}

void TextField::OnSelect() {
    Selectable::OnSelect();
    _isFocused = true;
    _formerText = _text;
    Part<Input>().SetTextWanted(true);
    MoveCaret(std::u32string::npos, false);
    _selected.Raise(_text);
}

void TextField::OnDeselect() {
    Selectable::OnDeselect();
    if (!std::exchange(_isFocused, false))
        return;
    Part<Input>().SetTextWanted(false);
    ShowCaret();
    KeepCaretInView();
    _editEnded.Raise(_text);
    _deselected.Raise(_text);
}

void TextField::OnPointerDown(PointerEvent& event) {
    if (!ReactsTo(event))
        return;
    Selectable::OnPointerDown(event);
    MoveCaret(IndexAt(event), false);
}

void TextField::OnDrag(PointerEvent& event) {
    if (_isFocused && event.Button == PointerButton::Left)
        MoveCaret(IndexAt(event), true);
}

}
