#pragma once

#include "engine/text/TextLayout.h"

namespace Engine {

// What texts on canvases and in the world have in common: the text and how it is set.
class TextBlock {
public:
    virtual ~TextBlock() = default;

    const std::string& Text() const { return _text; }

    void SetText(std::string_view text);

    const TextStyle& Style() const { return _style; }

    void SetStyle(TextStyle style);

    // Null stands for the default font.
    void SetFont(Ref<Font> font);
    void SetFontSize(float size);
    void SetBold(bool isBold);
    void SetAlignment(Alignment alignment);
    void SetWraps(bool wraps);

    // The room that the text takes up if its lines may be so long.
    Vector2 PreferredSize(float width = TextLayout::Endless) const;

protected:
    // The text as it is set within a room, until the next call; worked out anew only if something has
    // changed.
    const TextLayout& LayoutIn(const Vector2& room) const;

    virtual void OnTextChanged() = 0;

private:
    void Change();

    std::string _text;
    TextStyle _style;
    // The text in the rooms that were asked for last, oldest first.
    mutable std::vector<std::pair<Vector2, TextLayout>> _layouts;
};

}
