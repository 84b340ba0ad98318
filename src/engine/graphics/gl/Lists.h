#pragma once

#include "engine/graphics/gl/GlyphAtlas.h"

#include <unordered_map>

namespace Engine::Gl {

// Copies of draw lists in graphics memory, managed like those of Textures.
class Lists {
public:
    // Triangles that one call draws.
    struct Batch {
        Ref<Engine::Texture> Texture;
        std::optional<Rect> Clip;
        Ref<Engine::Material> Material;
        std::size_t FirstIndex = 0;
        std::size_t IndexCount = 0;
    };

    // Binds the vertex array of a list, and uploads the list if it has changed. Glyphs are rasterized for
    // this many pixels per unit of the list.
    const std::vector<Batch>& Bind(const DrawList& list, float pixelsPerUnit);

    const GlyphAtlas& Glyphs() const { return _atlas; }

    void RemoveStaleCopies();

private:
    struct Copy {
        Handle<const DrawList> Original;
        unsigned Version = 0;
        unsigned AtlasVersion = 0;
        float PixelsPerUnit = 0;
        VertexArray Array;
        Buffer Vertices;
        Buffer Indices;
        std::vector<Batch> Batches;
    };

    struct Content {
        std::vector<DrawList::Vertex> Vertices;
        std::vector<std::uint32_t> Indices;
    };

    void Build(const DrawList& list, Copy& copy);
    void AddGlyphs(
        const DrawList& list, const DrawList::GlyphRun& run, float pixelsPerUnit, Content& content);

    GlyphAtlas _atlas;
    std::unordered_map<const DrawList*, Copy> _copies;
};

}
