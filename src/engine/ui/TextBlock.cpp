#include "engine/ui/TextBlock.h"

namespace Engine {

void TextBlock::SetText(std::string_view text) {
    if (text == _text)
        return;
    if (_text.empty() || !text.starts_with(_text)) {
        _text = text;
        DiscardLayouts();
        return;
    }
    // Text that is added at the end, as to a log, leaves the rest as it is.
    const std::string_view more = text.substr(_text.size());
    _text += more;
    std::erase_if(_layouts, [&](auto& layout) { return !layout.second.Append(more, _style, layout.first); });
    OnTextChanged();
}

void TextBlock::SetStyle(TextStyle style) {
    if (_style == style)
        return;
    _style = std::move(style);
    DiscardLayouts();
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

void TextBlock::SetHasTags(bool hasTags) {
    TextStyle style = _style;
    style.HasTags = hasTags;
    SetStyle(std::move(style));
}

void TextBlock::DiscardLayouts() {
    _layouts.clear();
    OnTextChanged();
}

Vector2 TextBlock::PreferredSize(float width) const {
    return LayoutIn({width, TextLayout::Endless}).Size();
}

const TextLayout& TextBlock::LayoutIn(const Vector2& room) const {
    // There is one layout with unbroken lines, one within the width that a layout controller tries, and one
    // within the present room.
    constexpr std::size_t Most = 3;
    const Vector2 needed(room.x, TextLayout::DependsOnHeight(_style) ? room.y : TextLayout::Endless);
    for (const auto& [known, layout] : _layouts) {
        if (known == needed)
            return layout;
    }
    // Without this, a growing vector would copy the layouts instead of moving them, since moving vectors of
    // glm may throw.
    _layouts.reserve(Most);
    if (_layouts.size() == Most)
        _layouts.erase(_layouts.begin());
    return _layouts.emplace_back(needed, TextLayout(_text, _style, needed)).second;
}

}
