#pragma once

#include "engine/graphics/DrawList.h"

#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>

struct FT_FaceRec_;

namespace Engine {

// One style of a typeface, read from a font file. All lengths are for a font size of 1.
class FontFace final : public GlyphSource {
public:
    // Throws IoError if the file holds no scalable font.
    explicit FontFace(const std::filesystem::path& file);

    // The height above the base line.
    float Ascent() const { return _ascent; }

    // The depth below the base line, as a positive number.
    float Descent() const { return _descent; }

    // The distance from one base line to the next.
    float LineHeight() const { return _lineHeight; }

    // The number of a character's glyph, or 0 if the face lacks it.
    unsigned GlyphOf(char32_t character) const;

    // How far the pen moves on after a glyph.
    float Advance(unsigned glyph) const;

    // The correction of the distance between two neighbouring glyphs; mostly negative or 0.
    float Kerning(unsigned first, unsigned second) const;

    GlyphPicture DrawGlyph(unsigned glyph, float pixelSize, float offset) const override;

    // All characters of the face, in ascending order.
    std::vector<char32_t> Characters() const;

private:
    std::shared_ptr<FT_FaceRec_> _face;
    float _unitsPerEm = 1;
    float _ascent = 0;
    float _descent = 0;
    float _lineHeight = 0;
};

// The font of a text: a regular and a bold face, and the fonts of the machine for characters that both lack.
class Font final : public Object {
public:
    Font(std::string name, Ref<FontFace> regular, Ref<FontFace> bold = nullptr);

    const Ref<FontFace>& Regular() const { return _regular; }

    // The regular face if there is no bold one.
    const Ref<FontFace>& Bold() const { return _bold; }

    struct Glyph {
        Ref<FontFace> Face;
        unsigned Number = 0;
    };

    // Gives the regular face's sign for missing glyphs if no font has the character.
    Glyph GlyphOf(char32_t character, bool isBold = false) const;

private:
    Ref<FontFace> _regular;
    Ref<FontFace> _bold;
};

// The fonts of the running engine: Part<Fonts>().
class Fonts {
public:
    // The font of texts that name no other.
    const Ref<Font>& Default();

    // A face from the fonts of the machine that has the character, or none.
    Ref<FontFace> Fallback(char32_t character);

private:
    void ListFallbacks();

    struct FallbackFile {
        std::filesystem::path Path;
        Ref<FontFace> Face;
    };

    Ref<Font> _default;
    std::vector<FallbackFile> _files;
    // The index of the file that has a character.
    std::unordered_map<char32_t, std::size_t> _fileOf;
};

}
