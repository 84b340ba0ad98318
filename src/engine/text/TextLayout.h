#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/text/Font.h"

#include <limits>

namespace Engine {

// How something is aligned within more room than it needs.
enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};

// The alignment as a point from (0, 0) for the lower left to (1, 1) for the upper right.
Vector2 FractionOf(Alignment alignment);

// What happens to text that is too long for its room.
enum class TextOverflow {
    Visible,  // the text goes on beyond the edges
    Ellipsis, // the last line that fits ends with "…"
};

struct TextStyle {
    // The font; none stands for the default one.
    Ref<Engine::Font> Font;
    // The font size: the height of the square that letters are designed in.
    float Size = 24;
    bool IsBold = false;
    Engine::Alignment Alignment = Engine::Alignment::UpperLeft;
    // Whether lines are broken where the room ends: between words, or within a word that is longer than the
    // room.
    bool Wraps = true;
    TextOverflow Overflow = TextOverflow::Visible;
    // Whether the tags <b>, <br>, <color=#RRGGBB>, <sprite="sheet" name="sprite" tint=1> and their ends are
    // applied, or else shown as text. Unknown tags are always shown. Only for the game's own texts: names and
    // words of players within them must be escaped.
    bool HasTags = false;

    bool operator==(const TextStyle&) const = default;
};

// The sprites that text can contain: Part<TextSprites>().
class TextSprites {
public:
    void Add(std::string sheet, std::string name, Ref<Sprite> sprite);

    // Returns none if there is no such sprite.
    Ref<Sprite> Find(const std::string& sheet, const std::string& name) const;

private:
    std::map<std::pair<std::string, std::string>, Ref<Sprite>> _sprites;
};

// Text that is broken into lines within a room and ready to be drawn. Positions are relative to the room's
// upper left corner; y points up, so it is negative below that corner. Characters are counted as code points,
// without the tags.
class TextLayout final {
public:
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    struct Line {
        // The line has the characters from First to before End. A line feed, or the blank at a break, belongs
        // to the line that it ends.
        std::size_t First = 0;
        std::size_t End = 0;
        float Left = 0;
        float Width = 0;
        // The height of the base line.
        float Base = 0;
        float Top = 0;
        float Bottom = 0;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, const Vector2& room = Vector2(Endless));

    // Whether the places of texts in this style depend on the height of their room.
    static bool DependsOnHeight(const TextStyle& style) {
        return style.Overflow != TextOverflow::Visible || FractionOf(style.Alignment).y < 1;
    }

    // Adds more text, in the same style and room. Returns false, without any change, if the whole text must
    // be laid out anew. To be continued, a text must end with a line feed and without an open tag, and its
    // lines must not move when others follow.
    bool Append(std::string_view text, const TextStyle& style, const Vector2& room);

    // The room that the lines take up.
    const Vector2& Size() const { return _size; }

    // The rectangle that the lines cover, without the blanks at their ends.
    const Rect& Area() const { return _area; }

    const std::vector<Line>& Lines() const { return _lines; }

    std::size_t CharacterCount() const { return _characters.size(); }

    // --- The caret ---

    // The position of the caret before a character, or after the last one, on the base line.
    Vector2 PlaceOf(std::size_t index) const;

    // The line that the caret is on.
    const Line& LineOf(std::size_t index) const;

    // The index of the character before which the caret goes for this point.
    std::size_t IndexAt(const Vector2& point) const;

    // Adds the text to a list, with the room's upper left corner at this position. Lines that the list's clip
    // hides are left out.
    void Paint(DrawList& list, const Vector2& upperLeft, const Color& color) const;

private:
    // The properties that many characters share, so that long texts need little memory.
    struct CharacterStyle {
        // None for sprites and invisible characters.
        Ref<FontFace> Face;
        Ref<Sprite> Picture;
        std::optional<Color> Tint;
        bool IsTinted = true;

        bool operator==(const CharacterStyle&) const = default;
    };

    struct Character {
        char32_t Code = 0;
        unsigned Glyph = 0;
        // The index of its style in _styles.
        unsigned StyleIndex = 0;
        float Left = 0;
        float Advance = 0;
    };

    class Reader;

    void Add(Character character, CharacterStyle style);
    float KerningBefore(std::size_t index) const;
    void Read(std::string_view text, const TextStyle& style, const Font& font);
    // Breaks the characters from index `first` on into lines.
    void BreakLines(float width, std::size_t first = 0);
    void AddLine(std::size_t first, std::size_t end);
    void AddEllipsis(const TextStyle& style, const Font& font, const Vector2& room);
    // Places the lines from index `first` on.
    void AlignLines(const TextStyle& style, const Font& font, const Vector2& room, std::size_t first = 0);
    std::span<const Line> LinesBetween(float top, float bottom) const;

    std::vector<Character> _characters;
    std::vector<CharacterStyle> _styles;
    // There is always a line, and the last one has no line feed.
    std::vector<Line> _lines;
    Vector2 _size;
    Rect _area;
    float _fontSize = 0;
    // Whether a tag is still open at the end of the text.
    bool _hasOpenTag = false;
};

}
