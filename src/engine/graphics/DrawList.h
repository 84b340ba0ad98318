#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

#include <span>
#include <variant>

namespace Engine {

// The picture of one glyph: how much of each pixel it covers, in rows from the top down.
struct GlyphPicture {
    int Width = 0;
    int Height = 0;
    // From the pen on the base line to the picture's upper left, in pixels; y points up.
    int Left = 0;
    int Top = 0;
    std::vector<std::uint8_t> Coverage;
};

// Where the pictures of glyphs come from: a font's face.
class GlyphSource : public Counted {
public:
    // Draws a glyph, known by its number in the font, at this many pixels for the font's size. The pen stands
    // that far to the right of a whole pixel, from 0 to 1.
    virtual GlyphPicture DrawGlyph(unsigned glyph, float pixelSize, float offset) const = 0;
};

// Pictures, shapes and text that are painted in the order in which they are added: how the UI says what is to
// be seen, whether on a screen or in the world. y points up; the units are chosen by the code that fills the
// list. As long as nothing is added or cleared, it costs nothing to paint it again.
class DrawList final : public Counted {
public:
    struct Vertex {
        Vector3 Position;
        Vector2 Coordinates;
        Color32 Color;
    };

    struct Glyph {
        unsigned Number = 0;
        // Where the pen stands, on the base line.
        Vector2 Position;
    };

    // Takes everything out.
    void Clear();

    bool IsEmpty() const { return _commands.empty(); }

    // --- What holds for all that is added from then on ---

    // Puts positions at their place in the list's units. Clear resets it, and the others here.
    void SetPlacement(const Matrix4& placement) { _placement = placement; }

    // Cuts off what lies outside the rectangle, which is in the list's units; none for no limit.
    void SetClip(std::optional<Rect> clip) { _clip = clip; }

    // What the clip leaves visible, in the units before the placement; none for no limit.
    std::optional<Rect> VisibleArea() const;

    // A material of kind Screen that paints in place of the usual one; it gets the picture as "_MainTex".
    void SetMaterial(Ref<Material> material) { _material = std::move(material); }

    // --- What is painted ---

    void AddRectangle(const Rect& rectangle, const Color32& color);

    // A part of a texture, given from 0 to 1, or all of it.
    void AddTexture(const Rect& rectangle, Ref<Texture> texture, const Color32& color,
        const Rect& coordinates = {0, 0, 1, 1});

    // The sprite, stretched.
    void AddSprite(const Rect& rectangle, const Sprite& sprite, const Color32& color);

    // The sprite in nine parts: its borders keep their size, which is their pixels times the scale, unless
    // the rectangle is too small for them.
    void AddSlicedSprite(const Rect& rectangle, const Sprite& sprite, const Color32& color,
        float borderScale = 1, bool fillsCenter = true);

    // Triangles of any shape. Without a texture they have their vertices' colours.
    void AddTriangles(std::span<const Vertex> vertices, std::span<const std::uint32_t> indices,
        Ref<Texture> texture = nullptr);

    // A line of glyphs. The size is the font's, in the list's units; glyphs are drawn as sharp as the screen
    // allows.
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

    // Each counts from its command's first vertex.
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
