#include "engine/text/TextLayout.h"

#include "engine/core/Runtime.h"
#include "engine/values/Text.h"

#include <ranges>
#include <unicode/ubrk.h>

namespace Engine {

namespace {

constexpr char32_t Ellipsis = U'…';
// The width of a tabulator, in blanks.
constexpr float TabulatorWidth = 4;
// Sprites are as high as the font size and reach this part of it below the base line.
constexpr float SpriteDepth = 0.2f;
// A line may exceed its room by this much, so that rounding does not break a line whose room was measured for
// it.
constexpr float Tolerance = 0.01f;

bool IsBlankOrFeed(char32_t code) {
    return code != U'\u00A0' && IsWhiteSpace(code);
}

// Joiners, direction marks and other characters that are not visible themselves.
bool IsInvisible(char32_t code) {
    return (code >= 0x200B && code <= 0x200F) || (code >= 0xFE00 && code <= 0xFE0F) || code == 0xFEFF ||
           code == U'\r' || code == 0xAD;
}

// Characters of scripts without blanks between words.
bool IsIdeograph(char32_t code) {
    return (code >= 0x2E80 && code <= 0x9FFF) || (code >= 0xAC00 && code <= 0xD7AF) ||
           (code >= 0xF900 && code <= 0xFAFF) || (code >= 0xFF00 && code <= 0xFFEF) ||
           (code >= 0x20000 && code <= 0x3FFFF);
}

// For each character, whether a line may begin with it by Unicode's rules: for example, not with a full stop.
// Empty for texts without ideographs, whose lines simply end behind blanks and hyphens.
std::vector<bool> IdeographicLineStarts(const auto& characters) {
    const auto codes =
        std::views::transform(characters, [](const auto& character) { return character.Code; });
    if (std::ranges::none_of(codes, IsIdeograph))
        return {};
    const std::u16string text = ToUtf16(ToUtf8(std::u32string(codes.begin(), codes.end())));
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> breaks(
        ubrk_open(UBRK_LINE, "", text.data(), static_cast<std::int32_t>(text.size()), &status), &ubrk_close);
    std::vector<bool> starts;
    std::int32_t unit = 0;
    for (const char32_t code : codes) {
        starts.push_back(ubrk_isBoundary(breaks.get(), unit));
        unit += code < 0x10000 ? 1 : 2;
    }
    return starts;
}

std::optional<Color> ReadColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return {};
    std::array<std::uint8_t, 4> parts{0, 0, 0, 255};
    for (std::size_t i = 1; i < text.size(); i += 2) {
        const char* const end = text.data() + i + 2;
        if (std::from_chars(text.data() + i, end, parts[i / 2], 16).ptr != end)
            return {};
    }
    return Color(Color32(parts[0], parts[1], parts[2], parts[3]));
}

// The value after "name=" within a tag, in quotes or up to the next blank.
std::string AttributeOf(std::string_view tag, std::string_view name) {
    const std::size_t start = tag.find(std::string(name) + "=");
    if (start == std::string_view::npos)
        return "";
    std::string_view value = tag.substr(start + name.size() + 1);
    if (value.starts_with('"')) {
        value.remove_prefix(1);
        return std::string(value.substr(0, value.find('"')));
    }
    return std::string(value.substr(0, value.find(' ')));
}

}

Vector2 FractionOf(Alignment alignment) {
    const int place = static_cast<int>(alignment);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

void TextSprites::Add(std::string sheet, std::string name, Ref<Sprite> sprite) {
    _sprites.insert_or_assign({std::move(sheet), std::move(name)}, std::move(sprite));
}

Ref<Sprite> TextSprites::Find(const std::string& sheet, const std::string& name) const {
    const auto found = _sprites.find({sheet, name});
    return found == _sprites.end() ? nullptr : found->second;
}

// Parses text with tags and adds its characters to a layout.
class TextLayout::Reader {
public:
    Reader(TextLayout& layout, const TextStyle& style, const Font& font)
        : _layout(layout)
        , _font(font)
        , _size(style.Size)
        , _isBold(style.IsBold)
        , _boldBefore(style.IsBold) {}

    void Read(std::string_view text, bool hasTags) {
        while (!text.empty()) {
            const std::size_t start = hasTags ? text.find('<') : std::string_view::npos;
            AddText(text.substr(0, start));
            if (start == std::string_view::npos)
                return;
            text.remove_prefix(start);
            // Tags do not extend over several lines.
            const std::size_t end = text.find_first_of(">\n");
            if (end != std::string_view::npos && text[end] == '>' && ApplyTag(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
            } else {
                AddText("<");
                text.remove_prefix(1);
            }
        }
    }

    bool HasOpenTag() const { return _isBold != _boldBefore || !_colors.empty(); }

    void Add(char32_t code) {
        Character character;
        character.Code = code;
        CharacterStyle style;
        style.Tint = CurrentTint();
        if (code == U'\t') {
            character.Advance = TabulatorWidth * _size * _font.Regular()->Advance(_font.GlyphOf(U' ').Number);
        } else if (code != U'\n' && !IsInvisible(code)) {
            Font::Glyph glyph = _font.GlyphOf(code, _isBold);
            character.Glyph = glyph.Number;
            character.Advance = glyph.Face->Advance(glyph.Number) * _size;
            style.Face = std::move(glyph.Face);
        }
        _layout.Add(character, std::move(style));
    }

private:
    std::optional<Color> CurrentTint() const {
        return _colors.empty() ? std::nullopt : std::optional(_colors.back());
    }

    void AddText(std::string_view text) {
        for (const char32_t code : ToUtf32(text))
            Add(code);
    }

    // Applies a tag. Returns false if it is unknown or invalid.
    bool ApplyTag(std::string_view tag) {
        if (tag == "b") {
            _isBold = true;
        } else if (tag == "/b") {
            _isBold = _boldBefore;
        } else if (tag == "br") {
            Add(U'\n');
        } else if (tag == "/color") {
            if (!_colors.empty())
                _colors.pop_back();
        } else if (tag.starts_with("color=")) {
            const std::optional<Color> color = ReadColor(tag.substr(6));
            if (!color)
                return false;
            _colors.push_back(*color);
        } else if (tag.starts_with("sprite=")) {
            return AddSprite(tag);
        } else {
            return false;
        }
        return true;
    }

    bool AddSprite(std::string_view tag) {
        const Ref<Sprite> sprite =
            Part<TextSprites>().Find(AttributeOf(tag, "sprite"), AttributeOf(tag, " name"));
        if (!sprite)
            return false;
        Character character;
        character.Code = U'\uFFFC';
        const Vector2 size = sprite->Rectangle().Size();
        character.Advance = size.y > 0 ? _size * size.x / size.y : 0;
        _layout.Add(character, {nullptr, sprite, CurrentTint(), AttributeOf(tag, " tint") == "1"});
        return true;
    }

    TextLayout& _layout;
    const Font& _font;
    float _size;
    bool _isBold;
    const bool _boldBefore;
    std::vector<Color> _colors;
};

TextLayout::TextLayout(std::string_view text, const TextStyle& style, const Vector2& room)
    : _fontSize(style.Size) {
    const Ref<Font> font = style.Font ? style.Font : Part<Fonts>().Default();
    Read(text, style, *font);
    BreakLines(style.Wraps ? room.x : Endless);
    if (style.Overflow == TextOverflow::Ellipsis)
        AddEllipsis(style, *font, room);
    AlignLines(style, *font, room);
}

void TextLayout::Read(std::string_view text, const TextStyle& style, const Font& font) {
    Reader reader(*this, style, font);
    reader.Read(text, style.HasTags);
    _hasOpenTag = reader.HasOpenTag();
}

bool TextLayout::Append(std::string_view text, const TextStyle& style, const Vector2& room) {
    const bool isLineBegun = _characters.empty() || _characters.back().Code != U'\n';
    const bool dependsOnWidth = FractionOf(style.Alignment).x > 0 && room.x == Endless;
    if (isLineBegun || _hasOpenTag || dependsOnWidth || DependsOnHeight(style))
        return false;
    const Ref<Font> font = style.Font ? style.Font : Part<Fonts>().Default();
    const std::size_t first = _characters.size();
    _lines.pop_back();
    const std::size_t firstLine = _lines.size();
    Read(text, style, *font);
    BreakLines(style.Wraps ? room.x : Endless, first);
    AlignLines(style, *font, room, firstLine);
    return true;
}

void TextLayout::Add(Character character, CharacterStyle style) {
    // Text alternates between few styles, so comparing with the latest ones is enough.
    constexpr std::size_t Recent = 8;
    const auto first = _styles.end() - static_cast<std::ptrdiff_t>(std::min(_styles.size(), Recent));
    auto known = std::find(first, _styles.end(), style);
    if (known == _styles.end())
        known = _styles.insert(known, std::move(style));
    character.StyleIndex = static_cast<unsigned>(known - _styles.begin());
    _characters.push_back(character);
}

float TextLayout::KerningBefore(std::size_t index) const {
    const Character& first = _characters[index - 1];
    const Character& second = _characters[index];
    const Ref<FontFace>& face = _styles[first.StyleIndex].Face;
    return face && face == _styles[second.StyleIndex].Face
               ? face->Kerning(first.Glyph, second.Glyph) * _fontSize
               : 0;
}

void TextLayout::BreakLines(float width, std::size_t first) {
    const std::vector<bool> starts = IdeographicLineStarts(std::span(_characters).subspan(first));
    const auto canBeginLine = [&, offset = first](std::size_t i) -> bool {
        if (!starts.empty())
            return starts[i - offset];
        const char32_t before = _characters[i - 1].Code;
        return IsBlankOrFeed(before) || before == U'-' || before == U'\u200B';
    };
    // The best place so far to end the line.
    std::size_t breakPoint = first;
    float pen = 0;
    for (std::size_t i = first; i < _characters.size();) {
        const char32_t code = _characters[i].Code;
        if (code == U'\n') {
            AddLine(first, i + 1);
            first = breakPoint = ++i;
            pen = 0;
            continue;
        }
        const float advance = _characters[i].Advance + (i > first ? KerningBefore(i) : 0);
        if (i > first && canBeginLine(i))
            breakPoint = i;
        // Blanks at the end of a line may lie beyond the width.
        if (!IsBlankOrFeed(code) && i > first && pen + advance > width + Tolerance) {
            const std::size_t end = breakPoint > first ? breakPoint : i;
            AddLine(first, end);
            first = breakPoint = i = end;
            pen = 0;
            continue;
        }
        pen += advance;
        ++i;
    }
    AddLine(first, _characters.size());
}

void TextLayout::AddLine(std::size_t first, std::size_t end) {
    Line& line = _lines.emplace_back();
    line.First = first;
    line.End = end;
    float pen = 0;
    for (std::size_t i = first; i < end; ++i) {
        Character& character = _characters[i];
        if (i > first)
            pen += KerningBefore(i);
        character.Left = pen;
        pen += character.Advance;
        if (!IsBlankOrFeed(character.Code))
            line.Width = pen;
    }
}

void TextLayout::AddEllipsis(const TextStyle& style, const Font& font, const Vector2& room) {
    const float height = (font.Regular()->Ascent() + font.Regular()->Descent()) * _fontSize;
    const float step = font.Regular()->LineHeight() * _fontSize;
    std::size_t fitting = _lines.size();
    if (room.y < Endless && step > 0)
        fitting = static_cast<std::size_t>(std::max((room.y - height + Tolerance) / step, 0.0f)) + 1;
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        const bool isLast = i + 1 == fitting && i + 1 < _lines.size();
        if (!isLast && _lines[i].Width <= room.x + Tolerance)
            continue;
        // Everything after the ellipsis is dropped.
        std::size_t end = _lines[i].End;
        const Font::Glyph dots = font.GlyphOf(Ellipsis, style.IsBold);
        const float width = dots.Face->Advance(dots.Number) * _fontSize;
        while (end > _lines[i].First &&
               (IsBlankOrFeed(_characters[end - 1].Code) ||
                   _characters[end - 1].Left + _characters[end - 1].Advance + width > room.x + Tolerance))
            --end;
        const std::size_t first = _lines[i].First;
        _characters.resize(end);
        Reader(*this, style, font).Add(Ellipsis);
        _lines.resize(i);
        AddLine(first, _characters.size());
        return;
    }
}

void TextLayout::AlignLines(
    const TextStyle& style, const Font& font, const Vector2& room, std::size_t first) {
    const float ascent = font.Regular()->Ascent() * _fontSize;
    const float height = ascent + font.Regular()->Descent() * _fontSize;
    const float step = font.Regular()->LineHeight() * _fontSize;
    if (!_characters.empty()) {
        for (const Line& line : std::span(_lines).subspan(first))
            _size.x = std::max(_size.x, line.Width);
        _size.y = height + step * static_cast<float>(_lines.size() - 1);
    }
    const Vector2 fraction = FractionOf(style.Alignment);
    const float width = room.x < Endless ? room.x : _size.x;
    // An empty text also has a line, for the caret.
    const float used = height + step * static_cast<float>(_lines.size() - 1);
    float top = room.y < Endless ? -(room.y - used) * (1 - fraction.y) : 0;
    top -= step * static_cast<float>(first);
    Vector2 low = first == 0 ? Vector2(Endless) : _area.Min();
    Vector2 high = first == 0 ? Vector2(-Endless) : _area.Max();
    for (Line& line : std::span(_lines).subspan(first)) {
        line.Left = (width - line.Width) * fraction.x;
        line.Top = top;
        line.Base = top - ascent;
        line.Bottom = top - height;
        top -= step;
        low = glm::min(low, Vector2(line.Left, line.Bottom));
        high = glm::max(high, Vector2(line.Left + line.Width, line.Top));
        for (std::size_t i = line.First; i < line.End; ++i)
            _characters[i].Left += line.Left;
    }
    _area = Rect::Between(low, high);
}

const TextLayout::Line& TextLayout::LineOf(std::size_t index) const {
    if (_lines.empty())
        throw InvalidOperationError("There is no text.");
    const auto next = std::ranges::upper_bound(_lines, index, {}, &Line::First);
    return next == _lines.begin() ? _lines.front() : *(next - 1);
}

Vector2 TextLayout::PlaceOf(std::size_t index) const {
    const Line& line = LineOf(index);
    if (index < line.End)
        return {_characters[index].Left, line.Base};
    if (line.First == line.End)
        return {line.Left, line.Base};
    const Character& last = _characters[line.End - 1];
    return {last.Left + last.Advance, line.Base};
}

std::size_t TextLayout::IndexAt(const Vector2& point) const {
    const auto line =
        std::ranges::find_if(_lines, [&](const Line& candidate) { return point.y >= candidate.Bottom; });
    const Line& found = line == _lines.end() ? _lines.back() : *line;
    for (std::size_t i = found.First; i < found.End; ++i) {
        const Character& character = _characters[i];
        if (character.Code == U'\n' || point.x < character.Left + character.Advance / 2)
            return i;
    }
    // The index behind a broken line belongs to the next line, so at the line's end the caret goes before its
    // last blank.
    return found.End == _characters.size() ? found.End : std::max(found.First, found.End - 1);
}

std::span<const TextLayout::Line> TextLayout::LinesBetween(float top, float bottom) const {
    const auto first =
        std::ranges::partition_point(_lines, [&](const Line& line) { return line.Bottom > top; });
    const auto end =
        std::partition_point(first, _lines.end(), [&](const Line& line) { return line.Top >= bottom; });
    return {first, end};
}

void TextLayout::Paint(DrawList& list, const Vector2& upperLeft, const Color& color) const {
    struct Run {
        Ref<FontFace> Face;
        Color32 Color;
        std::vector<DrawList::Glyph> Glyphs;
    };

    std::span<const Line> lines = _lines;
    // Letters may reach a little beyond their line.
    if (const std::optional<Rect> visible = list.VisibleArea())
        lines = LinesBetween(
            visible->Max().y - upperLeft.y + _fontSize, visible->Min().y - upperLeft.y - _fontSize);
    std::vector<Run> runs;
    for (const Line& line : lines) {
        for (std::size_t i = line.First; i < line.End; ++i) {
            const Character& character = _characters[i];
            const CharacterStyle& style = _styles[character.StyleIndex];
            Color own = color;
            if (style.Tint)
                own = style.Tint->WithAlpha(style.Tint->A * color.A);
            const Vector2 pen = upperLeft + Vector2(character.Left, line.Base);
            if (style.Picture) {
                list.AddSprite({pen.x, pen.y - SpriteDepth * _fontSize, character.Advance, _fontSize},
                    *style.Picture, style.IsTinted ? own : Color::White.WithAlpha(color.A));
                continue;
            }
            if (!style.Face || IsBlankOrFeed(character.Code))
                continue;
            const Color32 tone(own);
            auto run = std::ranges::find_if(runs, [&](const Run& candidate) {
                return candidate.Face == style.Face && candidate.Color == tone;
            });
            if (run == runs.end())
                run = runs.insert(runs.end(), {style.Face, tone, {}});
            run->Glyphs.push_back({character.Glyph, pen});
        }
    }
    for (const Run& run : runs)
        list.AddGlyphs(run.Face, run.Glyphs, _fontSize, run.Color);
}

}
