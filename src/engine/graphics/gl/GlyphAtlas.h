#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/gl/Gl.h"

#include <map>

namespace Engine::Gl {

// One texture that holds the picture of every glyph that is in use.
class GlyphAtlas {
public:
    // Where a glyph's picture lies in the texture, from 0 to 1, and how it is placed, in pixels from the pen;
    // y points up.
    struct Place {
        Rect Coordinates;
        Rect Pixels;
    };

    GlyphAtlas();

    // The size is the font's, in pixels. The pen stands this far to the right of a whole pixel, from 0 to 1.
    Place PlaceOf(const Ref<GlyphSource>& font, unsigned glyph, float size, float offset);

    // A point that is covered fully.
    Vector2 Solid() const { return {0.5f / Side, 0.5f / Side}; }

    void Bind() const;

    // Grows when all places have become invalid.
    unsigned Version() const { return _version; }

private:
    static constexpr int Side = 2048;
    static constexpr int Offsets = 4;

    struct Key {
        // Held, so that no other font takes its address.
        GlyphSource* Font;
        unsigned Glyph;
        int Size;
        int Offset;

        auto operator<=>(const Key&) const = default;
    };

    void Clear();
    // A free corner for a picture of this size.
    Vector2Int Reserve(const Vector2Int& size);

    Texture _texture;
    std::map<Key, Place> _places;
    std::vector<Ref<GlyphSource>> _fonts;
    Vector2Int _next{0};
    int _rowHeight = 0;
    unsigned _version = 0;
};

}
