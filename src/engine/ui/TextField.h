#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiText.h"

namespace Engine {

enum class TextContent {
    Standard,
    Masked, // each character is shown as a star
};

// Lets the player type a line of text. The field gets typed text while its object is the selected one; a
// click selects it. Positions count characters from 0.
class TextField final : public Selectable,
                        public IPointerClickHandler,
                        public IPotentialDragHandler,
                        public IDragHandler,
                        public IKeyHandler {
public:
    const std::string& Text() const { return _text; }

    void SetText(std::string text, Notify notify = Notify::Listeners);

    TextContent Content() const { return _content; }

    void SetContent(TextContent content);

    // The text that shows the content.
    const Handle<UiText>& TextComponent() const { return _textComponent; }

    void SetTextComponent(Handle<UiText> text);

    // The graphic that is visible while the field is empty.
    const Handle<Graphic>& Placeholder() const { return _placeholder; }

    void SetPlaceholder(Handle<Graphic> placeholder);

    // --- Typing ---

    bool IsFocused() const { return _isFocused; }

    // Selects the object, so that the field gets typed text.
    void Focus();
    void LeaveFocus();

    // Restores the text that the field had when it got the focus, and leaves the focus.
    void Cancel();

    std::string SelectedText() const;

    // Raised when the text has changed. Like all events of the field, it passes the text.
    EventPort<void(const std::string&)>& Changed() { return _changed; }

    EventPort<void(const std::string&)>& Submitted() { return _submitted; }

    // Raised when the field has lost the focus, also after the text was submitted.
    EventPort<void(const std::string&)>& EditEnded() { return _editEnded; }

    EventPort<void(const std::string&)>& Selected() { return _selected; }

    EventPort<void(const std::string&)>& Deselected() { return _deselected; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnPointerDown(PointerEvent& event) override;

    void OnPointerClick(PointerEvent&) override {}

    void OnPotentialDrag(PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(PointerEvent& event) override;
    void OnKey(const KeyEvent& event) override;

private:
    // Replaces the selection.
    void Replace(std::u32string_view typed);
    void MoveCaret(std::size_t position, bool isSelecting);
    void Submit();
    void ShowText();
    void ShowCaret();
    // Moves text that is longer than the rectangle above it, so that the caret is visible.
    void KeepCaretInView();
    // The position in the text under the pointer.
    std::size_t IndexAt(const PointerEvent& event) const;

    std::string _text;
    TextContent _content = TextContent::Standard;
    Handle<UiText> _textComponent;
    Handle<Graphic> _placeholder;
    bool _isFocused = false;
    std::string _formerText;
    std::size_t _caret = 0;
    // Where the selection began; the caret's position if nothing is selected.
    std::size_t _selectionStart = 0;
    double _blinkStart = 0;
    Event<void(const std::string&)> _changed;
    Event<void(const std::string&)> _submitted;
    Event<void(const std::string&)> _editEnded;
    Event<void(const std::string&)> _selected;
    Event<void(const std::string&)> _deselected;
};

}
