/*
 * Keeps rasterized glyphs in one square texture and tells where each lies. PlaceOf looks a glyph
 * up or draws it, Reserve finds room in rows from left to right, and Clear empties everything when
 * no further row fits. Places handed out before a Clear are void, which the raised _version shows.
 */
#include "engine/graphics/gl/GlyphAtlas.h"

namespace Engine::Gl {

namespace {

// Larger glyphs are rasterized at this font size and stretched.
constexpr float LargestSize = 256;
// Font sizes are rounded to this many steps per pixel.
constexpr float SizeSteps = 4;

}

GlyphAtlas::GlyphAtlas() {
    glBindTexture(GL_TEXTURE_2D, _texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, Side, Side, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    Clear();
}

void GlyphAtlas::Clear() {
    const std::vector<std::uint8_t> nothing(static_cast<std::size_t>(Side) * Side);
    // Rows are packed tightly. By default, OpenGL would expect each two-byte row of Covered to
    // take up four bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glBindTexture(GL_TEXTURE_2D, _texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Side, Side, GL_RED, GL_UNSIGNED_BYTE, nothing.data());
    constexpr std::array<std::uint8_t, 4> Covered{255, 255, 255, 255};
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 2, 2, GL_RED, GL_UNSIGNED_BYTE, Covered.data());
    _places.clear();
    _fonts.clear();
    // The first row begins beside the block of full coverage, and its height of at least 4 keeps
    // the next row clear of the block.
    _next = {4, 0};
    _rowHeight = 4;
    ++_version;
}

Vector2Int GlyphAtlas::Reserve(const Vector2Int& size) {
    if (_next.x + size.x > Side) {
        _next = {0, _next.y + _rowHeight};
        _rowHeight = 0;
    }
    if (_next.y + size.y > Side)
        Clear();
    const Vector2Int place = _next;
    // An empty pixel keeps neighbours apart.
    _next.x += size.x + 1;
    _rowHeight = std::max(_rowHeight, size.y + 1);
    return place;
}

GlyphAtlas::Place GlyphAtlas::PlaceOf(
    const Ref<GlyphSource>& font, unsigned glyph, float size, float offset) {
    // A size of 12.3 gives 49 steps, a picture of size 12.25 and a stretch of about 1.004; 512
    // gives 1024 steps, size 256 and a stretch of 2. At least one step is kept, as the stretch
    // divides by it.
    const float steps = std::max(std::round(std::min(size, LargestSize) * SizeSteps), 1.0f);
    const Key key{font.Get(), glyph, static_cast<int>(steps),
        std::clamp(static_cast<int>(offset * Offsets), 0, Offsets - 1)};
    // Font sizes that share a picture stretch it differently.
    const auto stretched = [stretch = size / (steps / SizeSteps)](Place place) {
        const Rect& pixels = place.Pixels;
        place.Pixels = {
            pixels.X * stretch, pixels.Y * stretch, pixels.Width * stretch, pixels.Height * stretch};
        return place;
    };
    if (const auto found = _places.find(key); found != _places.end())
        return stretched(found->second);

    const GlyphPicture picture =
        font->DrawGlyph(glyph, steps / SizeSteps, static_cast<float>(key.Offset) / Offsets);
    // A glyph whose picture is empty or too large keeps this default place, which is stored too,
    // so it is not drawn again before the next Clear.
    Place place;
    if (picture.Width > 0 && picture.Height > 0 && picture.Width < Side && picture.Height < Side) {
        const Vector2Int pictureSize(picture.Width, picture.Height);
        const Vector2 corner = Reserve(pictureSize);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glBindTexture(GL_TEXTURE_2D, _texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, static_cast<int>(corner.x), static_cast<int>(corner.y),
            picture.Width, picture.Height, GL_RED, GL_UNSIGNED_BYTE, picture.Coverage.data());
        UploadedBytes() += picture.Coverage.size();
        // The rows lie from the top down in the texture too.
        place.Coordinates = {corner.x / Side, (corner.y + static_cast<float>(pictureSize.y)) / Side,
            static_cast<float>(pictureSize.x) / Side, -static_cast<float>(pictureSize.y) / Side};
        place.Pixels = {static_cast<float>(picture.Left), static_cast<float>(picture.Top - picture.Height),
            static_cast<float>(pictureSize.x), static_cast<float>(pictureSize.y)};
    }
    // The key holds only the font's address. Keeping the font alive prevents another one from
    // getting that address and matching old places. This comes after Reserve, whose Clear may
    // empty the list.
    if (std::ranges::find(_fonts, font) == _fonts.end())
        _fonts.push_back(font);
    return stretched(_places.emplace(key, place).first->second);
}

void GlyphAtlas::Bind() const {
    glBindTexture(GL_TEXTURE_2D, _texture);
}

}
