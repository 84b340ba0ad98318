#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiText.h"

namespace Engine {

enum class TextContent {
    Standard,
    Masked, // shown as stars
};

// Lets the player type. It takes what is typed while its object is the selected one, which a click makes it.
// Positions count characters from 0.
class TextField final : public Selectable,
                        public IPointerClickHandler,
                        public IPotentialDragHandler,
                        public IDragHandler,
                        public IKeyHandler {
public:
    const std::string& Text() const { return _text; }

    void SetText(std::string text, Notify notify = Notify::Listeners);

    TextContent Content() const { return _content; }

    // Shows the text anew as well.
    void SetContent(TextContent content);

    // In UTF-16 units; 0 for no limit.
    std::size_t CharacterLimit() const { return _characterLimit; }

    void SetCharacterLimit(std::size_t limit) { _characterLimit = limit; }

    // Whether Enter begins a new line, or else submits the text.
    bool HasLines() const { return _hasLines; }

    void SetHasLines(bool hasLines);

    // What shows the text, and what is seen while there is none.
    const Handle<UiText>& TextComponent() const { return _textComponent; }

    void SetTextComponent(Handle<UiText> text);

    const Handle<Graphic>& Placeholder() const { return _placeholder; }

    void SetPlaceholder(Handle<Graphic> placeholder);

    // --- Typing ---

    bool IsFocused() const { return _isFocused; }

    // Selects the object, so that it takes what is typed; or selects nothing.
    void Focus();
    void LeaveFocus();
    // The same, with the text as it was when the field took the focus.
    void Cancel();

    std::size_t CaretPosition() const { return _caret; }

    void SetCaretPosition(std::size_t position);
    // The caret stands at the end of what is selected.
    void SelectRange(std::size_t from, std::size_t to);

    void SelectAll() { SelectRange(0, std::u32string::npos); }

    std::string SelectedText() const;

    // Each with the text.
    EventPort<void(const std::string&)>& Changed() { return _changed; }

    EventPort<void(const std::string&)>& Submitted() { return _submitted; }

    // The field has lost the focus, or the text was submitted.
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
    void Replace(std::u32string_view typed);
    void Move(std::size_t position, bool isSelecting);
    void MoveByLine(int lines, bool isSelecting);
    void Submit();
    void ShowText();
    void ShowCaret();
    // Text that is longer than the object above it is moved within that.
    void KeepCaretInView();
    std::size_t IndexAt(const PointerEvent& event) const;

    std::string _text;
    TextContent _content = TextContent::Standard;
    std::size_t _characterLimit = 0;
    bool _hasLines = false;
    Handle<UiText> _textComponent;
    Handle<Graphic> _placeholder;
    bool _isFocused = false;
    std::string _formerText;
    std::size_t _caret = 0;
    // Where the selection began: the caret's place if nothing is selected.
    std::size_t _selectionStart = 0;
    double _blinkStart = 0;
    Event<void(const std::string&)> _changed;
    Event<void(const std::string&)> _submitted;
    Event<void(const std::string&)> _editEnded;
    Event<void(const std::string&)> _selected;
    Event<void(const std::string&)> _deselected;
};

}
