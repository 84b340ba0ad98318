#pragma once

#include "engine/graphics/DrawList.h"

#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>

struct FT_FaceRec_;

namespace Engine {

// One style of a typeface, read from a font file. Lengths are for a size of 1.
class FontFace final : public GlyphSource {
public:
    // Throws IoError if the file holds no font that can be scaled.
    explicit FontFace(const std::filesystem::path& file);

    // From the base line up, and down as a positive number.
    float Ascent() const { return _ascent; }

    float Descent() const { return _descent; }

    // From one base line to the next.
    float LineHeight() const { return _lineHeight; }

    // The glyph of a character, or 0 if the face lacks it.
    unsigned GlyphOf(char32_t character) const;

    // How far the pen moves on.
    float Advance(unsigned glyph) const;

    // How much farther the second glyph stands from the first than it would by itself; mostly negative or 0.
    float Kerning(unsigned first, unsigned second) const;

    GlyphPicture DrawGlyph(unsigned glyph, float pixelSize, float offset) const override;

    // All characters that it has, in growing order.
    std::vector<char32_t> Characters() const;

private:
    std::shared_ptr<FT_FaceRec_> _face;
    float _unitsPerEm = 1;
    float _ascent = 0;
    float _descent = 0;
    float _lineHeight = 0;
};

// What text is written in: a face, a bold one, and the machine's other fonts for the characters that both
// lack.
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

    // A character that no font has becomes the regular face's sign for missing ones.
    Glyph GlyphOf(char32_t character, bool isBold = false) const;

private:
    Ref<FontFace> _regular;
    Ref<FontFace> _bold;
};

// The fonts of the running engine: Part<Fonts>().
class Fonts {
public:
    // What text is written in unless it names another font.
    const Ref<Font>& Default();

    // A face of the machine that has the character, or none.
    Ref<FontFace> Fallback(char32_t character);

private:
    void ListFallbacks();

    struct FallbackFile {
        std::filesystem::path Path;
        Ref<FontFace> Face;
    };

    Ref<Font> _default;
    std::vector<FallbackFile> _files;
    // Which file has a character.
    std::unordered_map<char32_t, std::size_t> _fileOf;
};

}
