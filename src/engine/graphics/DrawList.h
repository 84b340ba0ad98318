#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

#include <span>
#include <variant>

namespace Engine {

// The rasterized picture of a glyph.
struct GlyphPicture {
    int Width = 0;
    int Height = 0;
    // The offset from the pen, which stands on the base line, to the picture's upper left corner, in pixels;
    // y points up.
    int Left = 0;
    int Top = 0;
    // How much of each pixel the glyph covers, from 0 to 255, in rows from the top down.
    std::vector<std::uint8_t> Coverage;
};

// Rasterizes glyphs. The faces of fonts do this.
class GlyphSource : public Counted {
public:
    // Rasterizes a glyph, which is given by its number in the font. `pixelSize` is the font size in pixels,
    // `offset` the distance of the pen to the right of a whole pixel, from 0 to 1.
    virtual GlyphPicture DrawGlyph(unsigned glyph, float pixelSize, float offset) const = 0;
};

// A list of pictures, shapes and text, which are painted in the order in which they were added. User
// interfaces fill it, on the screen or in the world. y points up; the code that fills the list chooses its
// units. Painting an unchanged list again uploads nothing.
class DrawList final : public Counted {
public:
    struct Vertex {
        Vector3 Position;
        Vector2 Coordinates;
        Color32 Color;
    };

    struct Glyph {
        unsigned Number = 0;
        // The position of the pen, on the base line.
        Vector2 Position;
    };

    // Removes all content and resets the settings below.
    void Clear();

    bool IsEmpty() const { return _commands.empty(); }

    // --- Settings for all content that is added after them ---

    // Transforms positions that are added into the list's units.
    void SetPlacement(const Matrix4& placement) { _placement = placement; }

    // Hides what lies outside the rectangle, which is in the list's units; none for no limit.
    void SetClip(std::optional<Rect> clip) { _clip = clip; }

    // The area that the clip leaves visible, in the units before the placement; none for no limit.
    std::optional<Rect> VisibleArea() const;

    // A material of kind Screen that replaces the default one; it gets the picture as "_MainTex".
    void SetMaterial(Ref<Material> material) { _material = std::move(material); }

    // --- Content ---

    void AddRectangle(const Rect& rectangle, const Color32& color);

    // `coordinates` is the part of the texture that is shown, from 0 to 1.
    void AddTexture(const Rect& rectangle, Ref<Texture> texture, const Color32& color,
        const Rect& coordinates = {0, 0, 1, 1});

    // Stretches the sprite over the rectangle.
    void AddSprite(const Rect& rectangle, const Sprite& sprite, const Color32& color);

    // Draws the sprite in nine parts, so that its borders keep their size, which is their pixels times the
    // scale. They shrink if the rectangle is too small for them.
    void AddSlicedSprite(
        const Rect& rectangle, const Sprite& sprite, const Color32& color, float borderScale = 1);

    // Adds triangles of any shape. Without a texture they show the colours of their vertices.
    void AddTriangles(std::span<const Vertex> vertices, std::span<const std::uint32_t> indices,
        Ref<Texture> texture = nullptr);

    // Adds glyphs. `size` is the font size in the list's units; the glyphs are rasterized for the resolution
    // at which they are seen.
    void AddGlyphs(Ref<GlyphSource> font, std::span<const Glyph> glyphs, float size, const Color32& color);

    // --- For the painter ---

    struct Triangles {
        std::uint32_t FirstVertex = 0;
        std::uint32_t VertexCount = 0;
        std::uint32_t FirstIndex = 0;
        std::uint32_t IndexCount = 0;
        Ref<Engine::Texture> Texture;
    };

    struct GlyphRun {
        Ref<GlyphSource> Font;
        std::uint32_t First = 0;
        std::uint32_t Count = 0;
        float Size = 0;
        Color32 Color;
        Matrix4 Placement{1};
    };

    struct Command {
        std::variant<Triangles, GlyphRun> What;
        std::optional<Rect> Clip;
        Ref<Engine::Material> Material;
    };

    const std::vector<Command>& Commands() const { return _commands; }

    const std::vector<Vertex>& Vertices() const { return _vertices; }

    // Each index counts from its command's first vertex.
    const std::vector<std::uint32_t>& Indices() const { return _indices; }

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }

    // Grows with every change.
    unsigned Version() const { return _version; }

private:
    std::vector<Command> _commands;
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<Glyph> _glyphs;
    Matrix4 _placement{1};
    std::optional<Rect> _clip;
    Ref<Material> _material;
    unsigned _version = 1;
};

}
