#pragma once

#include "engine/text/TextLayout.h"

namespace Engine {

// Base of the texts on canvases and in the world: the text and its style.
class TextBlock {
public:
    virtual ~TextBlock() = default;

    const std::string& Text() const { return _text; }

    void SetText(std::string_view text);

    const TextStyle& Style() const { return _style; }

    void SetStyle(TextStyle style);

    void SetFontSize(float size);
    void SetBold(bool isBold);
    void SetAlignment(Alignment alignment);
    void SetWraps(bool wraps);
    void SetHasTags(bool hasTags);

    // The room that the text takes up if its lines may be this long.
    Vector2 PreferredSize(float width = TextLayout::Endless) const;

protected:
    // The layout of the text within a room. It stays valid until the next call, and is kept for later calls
    // until the text or its style changes.
    const TextLayout& LayoutIn(const Vector2& room) const;

    virtual void OnTextChanged() = 0;

private:
    void DiscardLayouts();

    std::string _text;
    TextStyle _style;
    // The layouts for the rooms that were asked for last, the oldest first.
    mutable std::vector<std::pair<Vector2, TextLayout>> _layouts;
};

}
