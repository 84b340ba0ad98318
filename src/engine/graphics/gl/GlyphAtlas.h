#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/gl/Gl.h"

#include <map>

namespace Engine::Gl {

// A texture with the pictures of all glyphs that are in use.
class GlyphAtlas {
public:
    // The part of the texture that shows a glyph, from 0 to 1, and the rectangle that it covers, in pixels
    // from the pen; y points up.
    struct Place {
        Rect Coordinates;
        Rect Pixels;
    };

    GlyphAtlas();

    // Gives the place of a glyph, which is rasterized at its first use. `size` is the font size in pixels,
    // `offset` the distance of the pen to the right of a whole pixel, from 0 to 1.
    Place PlaceOf(const Ref<GlyphSource>& font, unsigned glyph, float size, float offset);

    // The texture coordinates of a point that is fully covered.
    Vector2 Solid() const { return {0.5f / Side, 0.5f / Side}; }

    void Bind() const;

    // Grows when the atlas is cleared, which makes all places invalid.
    unsigned Version() const { return _version; }

private:
    static constexpr int Side = 2048;
    static constexpr int Offsets = 4;

    struct Key {
        // _fonts keeps the font alive, so that no other one gets its address.
        GlyphSource* Font;
        unsigned Glyph;
        int Size;
        int Offset;

        auto operator<=>(const Key&) const = default;
    };

    void Clear();
    // Finds room for a picture of this size, and clears the atlas if it is full. Gives the lower left corner.
    Vector2Int Reserve(const Vector2Int& size);

    Texture _texture;
    std::map<Key, Place> _places;
    std::vector<Ref<GlyphSource>> _fonts;
    Vector2Int _next{0};
    int _rowHeight = 0;
    unsigned _version = 0;
};

}
