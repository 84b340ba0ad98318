#include "engine/ui/TextBlock.h"

namespace Engine {

void TextBlock::SetText(std::string_view text) {
    if (text == _text)
        return;
    if (_text.empty() || !text.starts_with(_text)) {
        _text = text;
        Change();
        return;
    }
    // A text that goes on, like a log, is neither copied whole nor set anew.
    const std::string_view more = text.substr(_text.size());
    _text += more;
    std::erase_if(_layouts, [&](auto& layout) { return !layout.second.Append(more, _style, layout.first); });
    OnTextChanged();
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
    _layouts.clear();
    OnTextChanged();
}

Vector2 TextBlock::PreferredSize(float width) const {
    return LayoutIn({width, TextLayout::Endless}).Size();
}

const TextLayout& TextBlock::LayoutIn(const Vector2& room) const {
    // Those with unbroken lines, within the width that a layout tries, and within the present room.
    constexpr std::size_t Most = 3;
    const Vector2 needed(room.x, TextLayout::DependsOnHeight(_style) ? room.y : TextLayout::Endless);
    for (const auto& [known, layout] : _layouts) {
        if (known == needed)
            return layout;
    }
    // A growing list would copy its layouts instead of moving them: vectors of glm make no promise not to
    // throw.
    _layouts.reserve(Most);
    if (_layouts.size() == Most)
        _layouts.erase(_layouts.begin());
    return _layouts.emplace_back(needed, TextLayout(_text, _style, needed)).second;
}

}
