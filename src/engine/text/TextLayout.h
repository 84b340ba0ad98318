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

// From (0, 0) for the lower left to (1, 1) for the upper right.
Vector2 FractionOf(Alignment alignment);

// What becomes of text that is too long for its room.
enum class TextOverflow {
    Visible,  // it goes on beyond the edges
    Ellipsis, // the last line that fits ends with "…"
};

struct TextStyle {
    // None for the default font.
    Ref<Engine::Font> Font;
    // The height of the letters' square.
    float Size = 24;
    bool IsBold = false;
    Engine::Alignment Alignment = Engine::Alignment::UpperLeft;
    // Whether lines are broken between words where the room ends, and within a word that is longer than it.
    bool Wraps = true;
    TextOverflow Overflow = TextOverflow::Visible;
    // A factor on the font's own line height.
    float LineSpacing = 1;
    // Whether <b>, <br>, <color=#RRGGBB>, <sprite="sheet" name="sprite" tint=1> and their ends are obeyed, or
    // else shown as they are. Unknown tags are always shown.
    bool HasTags = true;

    bool operator==(const TextStyle&) const = default;
};

// The small pictures that text can hold: Part<TextSprites>().
class TextSprites {
public:
    void Add(std::string sheet, std::string name, Ref<Sprite> sprite);

    // None if there is no such sprite.
    Ref<Sprite> Find(const std::string& sheet, const std::string& name) const;

private:
    std::map<std::pair<std::string, std::string>, Ref<Sprite>> _sprites;
};

// Text, broken into lines within a room and ready to be drawn. Places are from the room's upper left corner;
// y points up, so they are negative below it. Characters are counted as code points, without the tags.
class TextLayout final {
public:
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    struct Line {
        // The characters from the first to before the end; a line feed or the blank at a break belongs to the
        // line that it ends.
        std::size_t First = 0;
        std::size_t End = 0;
        float Left = 0;
        float Width = 0;
        // Of the base line.
        float Base = 0;
        float Top = 0;
        float Bottom = 0;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, const Vector2& room = Vector2(Endless));

    // Whether texts of this style stand the same in rooms of any height.
    static bool DependsOnHeight(const TextStyle& style) {
        return style.Overflow != TextOverflow::Visible || FractionOf(style.Alignment).y < 1;
    }

    // Sets what has been added to the text, for the same style and room. False if all of it must be set anew:
    // only whole lines that leave no tag open, at the room's upper edge, stay as they are.
    bool Append(std::string_view text, const TextStyle& style, const Vector2& room);

    // How much room the lines take up.
    const Vector2& Size() const { return _size; }

    // What the lines cover, without the blanks at their ends.
    const Rect& Area() const { return _area; }

    const std::vector<Line>& Lines() const { return _lines; }

    std::size_t CharacterCount() const { return _characters.size(); }

    // --- The caret ---

    // Where the caret stands before a character, or after the last one: on the base line.
    Vector2 PlaceOf(std::size_t index) const;

    // The line that the caret is on.
    const Line& LineOf(std::size_t index) const;

    // Before which character a point is.
    std::size_t IndexAt(const Vector2& point) const;

    // Adds the text to a list, with the room's upper left corner at this place. Lines that the list's clip
    // hides are left out.
    void Paint(DrawList& list, const Vector2& upperLeft, const Color& color) const;

private:
    // What many characters have in common, so that long texts stay small.
    struct Look {
        // None for a picture, and for what is not seen.
        Ref<FontFace> Face;
        Ref<Sprite> Picture;
        std::optional<Color> Tint;
        bool IsTinted = true;

        bool operator==(const Look&) const = default;
    };

    struct Character {
        char32_t Code = 0;
        unsigned Glyph = 0;
        // Its place in the list of looks.
        unsigned Look = 0;
        float Left = 0;
        float Advance = 0;
    };

    class Reader;

    void Add(Character character, Look look);
    float KerningBefore(std::size_t index) const;
    void Read(std::string_view text, const TextStyle& style, const Font& font);
    // From this character on.
    void Break(float width, std::size_t first = 0);
    void AddLine(std::size_t first, std::size_t end);
    void Shorten(const TextStyle& style, const Font& font, const Vector2& room);
    // From this line on.
    void Align(const TextStyle& style, const Font& font, const Vector2& room, std::size_t first = 0);
    std::span<const Line> LinesBetween(float top, float bottom) const;

    std::vector<Character> _characters;
    std::vector<Look> _looks;
    // At least one, of which the last has no line feed.
    std::vector<Line> _lines;
    Vector2 _size;
    Rect _area;
    float _fontSize = 0;
    // Whether some tag still holds for what may follow.
    bool _hasOpenTag = false;
};

}
