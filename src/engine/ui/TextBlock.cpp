#include "engine/ui/TextBlock.h"

namespace Engine {

void TextBlock::SetText(std::string text) {
    if (_text == text)
        return;
    _text = std::move(text);
    Change();
}

void TextBlock::SetStyle(TextStyle style) {
    if (_style == style)
        return;
    _style = std::move(style);
    Change();
}

void TextBlock::SetFont(Ref<Font> font) {
    TextStyle style = _style;
    style.Font = std::move(font);
    SetStyle(std::move(style));
}

void TextBlock::SetFontSize(float size) {
    TextStyle style = _style;
    style.Size = size;
    SetStyle(std::move(style));
}

void TextBlock::SetBold(bool isBold) {
    TextStyle style = _style;
    style.IsBold = isBold;
    SetStyle(std::move(style));
}

void TextBlock::SetAlignment(Alignment alignment) {
    TextStyle style = _style;
    style.Alignment = alignment;
    SetStyle(std::move(style));
}

void TextBlock::SetWraps(bool wraps) {
    TextStyle style = _style;
    style.Wraps = wraps;
    SetStyle(std::move(style));
}

void TextBlock::Change() {
    _room.reset();
    _measured.clear();
    OnTextChanged();
}

Vector2 TextBlock::PreferredSize(float width) const {
    for (const auto& [known, size] : _measured) {
        if (known == width)
            return size;
    }
    // A layout asks again and again for two sizes: that of unbroken lines, and that within the present width.
    if (_measured.size() >= 2)
        _measured.pop_back();
    const Vector2 size = TextLayout(_text, _style, {width, TextLayout::Endless}).Size();
    _measured.emplace_back(width, size);
    return size;
}

const TextLayout& TextBlock::LayoutIn(const Vector2& room) const {
    if (_room != room) {
        _layout = TextLayout(_text, _style, room);
        _room = room;
    }
    return _layout;
}

}
