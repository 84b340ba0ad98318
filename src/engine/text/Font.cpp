#include "engine/text/Font.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

namespace Engine {

namespace {

constexpr const char* DefaultRegular = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
constexpr const char* DefaultBold = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf";
constexpr const char* FallbackFolder = "/usr/share/fonts";

// The number of FreeType's units in a pixel.
constexpr float PartsOfPixel = 64;

std::shared_ptr<FT_FaceRec_> Open(const std::filesystem::path& file) {
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library) != 0)
        throw InvalidOperationError("FreeType could not be started.");
    FT_Face face = nullptr;
    const bool isOpen = FT_New_Face(library, file.c_str(), 0, &face) == 0;
    if (!isOpen || !FT_IS_SCALABLE(face) || face->units_per_EM == 0) {
        if (isOpen)
            FT_Done_Face(face);
        FT_Done_FreeType(library);
        throw IoError("The file '" + file.string() + "' holds no font that can be scaled.");
    }
    return {face, [library](FT_Face opened) {
                FT_Done_Face(opened);
                FT_Done_FreeType(library);
            }};
}

}

FontFace::FontFace(const std::filesystem::path& file)
    : _face(Open(file))
    , _unitsPerEm(_face->units_per_EM)
    , _ascent(static_cast<float>(_face->ascender) / _unitsPerEm)
    , _descent(static_cast<float>(-_face->descender) / _unitsPerEm)
    , _lineHeight(static_cast<float>(_face->height) / _unitsPerEm) {}

unsigned FontFace::GlyphOf(char32_t character) const {
    return FT_Get_Char_Index(_face.get(), character);
}

float FontFace::Advance(unsigned glyph) const {
    FT_Fixed units = 0;
    if (FT_Get_Advance(_face.get(), glyph, FT_LOAD_NO_SCALE, &units) != 0)
        return 0;
    return static_cast<float>(units) / _unitsPerEm;
}

float FontFace::Kerning(unsigned first, unsigned second) const {
    FT_Vector units{};
    if (!FT_HAS_KERNING(_face.get()) ||
        FT_Get_Kerning(_face.get(), first, second, FT_KERNING_UNSCALED, &units) != 0)
        return 0;
    return static_cast<float>(units.x) / _unitsPerEm;
}

std::vector<char32_t> FontFace::Characters() const {
    std::vector<char32_t> characters;
    FT_UInt glyph = 0;
    for (FT_ULong character = FT_Get_First_Char(_face.get(), &glyph); glyph != 0;
        character = FT_Get_Next_Char(_face.get(), character, &glyph))
        characters.push_back(static_cast<char32_t>(character));
    return characters;
}

GlyphPicture FontFace::DrawGlyph(unsigned glyph, float pixelSize, float offset) const {
    FT_Face face = _face.get();
    const auto size = static_cast<FT_F26Dot6>(std::lround(pixelSize * PartsOfPixel));
    // Light hinting sharpens the height of letters and keeps their widths, on which the layout relies.
    if (FT_Set_Char_Size(face, 0, std::max<FT_F26Dot6>(size, 1), 72, 72) != 0 ||
        FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0 ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return {};
    FT_Outline_Translate(&face->glyph->outline, std::lround(offset * PartsOfPixel), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0)
        return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    GlyphPicture picture;
    picture.Width = static_cast<int>(bitmap.width);
    picture.Height = static_cast<int>(bitmap.rows);
    picture.Left = face->glyph->bitmap_left;
    picture.Top = face->glyph->bitmap_top;
    picture.Coverage.reserve(static_cast<std::size_t>(bitmap.width) * bitmap.rows);
    for (unsigned row = 0; row < bitmap.rows; ++row) {
        const unsigned char* const start = bitmap.buffer + static_cast<std::ptrdiff_t>(row) * bitmap.pitch;
        picture.Coverage.insert(picture.Coverage.end(), start, start + bitmap.width);
    }
    return picture;
}

Font::Font(std::string name, Ref<FontFace> regular, Ref<FontFace> bold)
    : _regular(std::move(regular))
    , _bold(bold ? std::move(bold) : _regular) {
    if (!_regular)
        throw ArgumentNullError("regular");
    SetName(std::move(name));
}

Font::Glyph Font::GlyphOf(char32_t character, bool isBold) const {
    for (const Ref<FontFace>* const face : {isBold ? &_bold : &_regular, &_regular}) {
        if (const unsigned glyph = (*face)->GlyphOf(character))
            return {*face, glyph};
    }
    if (const Ref<FontFace> other = Part<Fonts>().Fallback(character))
        return {other, other->GlyphOf(character)};
    return {_regular, 0};
}

const Ref<Font>& Fonts::Default() {
    if (!_default)
        _default = Make<Font>("Default", Make<FontFace>(DefaultRegular), Make<FontFace>(DefaultBold));
    return _default;
}

Ref<FontFace> Fonts::Fallback(char32_t character) {
    if (_files.empty())
        ListFallbacks();
    const auto found = _fileOf.find(character);
    if (found == _fileOf.end())
        return nullptr;
    FallbackFile& file = _files[found->second];
    if (!file.Face)
        file.Face = Make<FontFace>(file.Path);
    return file.Face;
}

void Fonts::ListFallbacks() {
    std::error_code failure;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(FallbackFolder, failure)) {
        const std::string name = entry.path().stem().string();
        const std::string type = entry.path().extension().string();
        if ((type == ".ttf" || type == ".otf" || type == ".ttc") && name.ends_with("-Regular"))
            _files.push_back({entry.path(), nullptr});
    }
    // Fonts without serifs come first, since they match the default font.
    std::ranges::sort(_files, {}, [](const FallbackFile& file) {
        return std::pair(file.Path.string().find("Sans") == std::string::npos, file.Path);
    });
    for (std::size_t i = 0; i < _files.size(); ++i) {
        Log::Guard([&] {
            for (const char32_t character : FontFace(_files[i].Path).Characters())
                _fileOf.try_emplace(character, i);
        });
    }
    // An empty entry keeps the folder from being searched again.
    if (_files.empty())
        _files.emplace_back();
}

}
