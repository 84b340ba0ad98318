#include "engine/graphics/gl/Lists.h"

#include "engine/graphics/gl/Meshes.h"

namespace Engine::Gl {

namespace {

// Added to texture coordinates to mark them as those of a glyph in the atlas.
constexpr float InAtlas = 2;

}

const std::vector<Lists::Batch>& Lists::Bind(const DrawList& list, float pixelsPerUnit) {
    Copy& copy = _copies[&list];
    glBindVertexArray(copy.Array);
    const bool hasGlyphs = !list.Glyphs().empty();
    if (copy.Original.Get() == &list && copy.Version == list.Version() &&
        (!hasGlyphs || (copy.PixelsPerUnit == pixelsPerUnit && copy.AtlasVersion == _atlas.Version())))
        return copy.Batches;
    copy.Original = &list;
    copy.Version = list.Version();
    copy.PixelsPerUnit = pixelsPerUnit;
    // The list is built once more if the atlas was cleared meanwhile. If the glyphs do not fit even then,
    // some of them are drawn wrong.
    for (int attempt = 0; attempt < 2; ++attempt) {
        copy.AtlasVersion = _atlas.Version();
        Build(list, copy);
        if (copy.AtlasVersion == _atlas.Version())
            break;
    }
    return copy.Batches;
}

void Lists::Build(const DrawList& list, Copy& copy) {
    Content content;
    copy.Batches.clear();
    for (const DrawList::Command& command : list.Commands()) {
        const std::size_t firstIndex = content.Indices.size();
        Ref<Engine::Texture> texture;
        if (const auto* const run = std::get_if<DrawList::GlyphRun>(&command.What)) {
            AddGlyphs(list, *run, copy.PixelsPerUnit, content);
        } else {
            const auto& triangles = std::get<DrawList::Triangles>(command.What);
            texture = triangles.Texture;
            const auto firstVertex = static_cast<std::uint32_t>(content.Vertices.size());
            for (std::uint32_t i = 0; i < triangles.VertexCount; ++i) {
                DrawList::Vertex vertex = list.Vertices()[triangles.FirstVertex + i];
                // Plain colours use a solid pixel of the glyph atlas, so that one call draws text and shapes
                // together. A shape with a material of its own keeps its coordinates, since the shader may
                // use them.
                if (!texture && !command.Material)
                    vertex.Coordinates = _atlas.Solid() + InAtlas;
                content.Vertices.push_back(vertex);
            }
            for (std::uint32_t i = 0; i < triangles.IndexCount; ++i)
                content.Indices.push_back(firstVertex + list.Indices()[triangles.FirstIndex + i]);
        }
        const std::size_t count = content.Indices.size() - firstIndex;
        if (!copy.Batches.empty()) {
            Batch& last = copy.Batches.back();
            if (last.Clip == command.Clip && last.Material == command.Material &&
                (!texture || !last.Texture || texture == last.Texture) &&
                (!command.Material || texture == last.Texture)) {
                last.IndexCount += count;
                if (texture)
                    last.Texture = std::move(texture);
                continue;
            }
        }
        copy.Batches.push_back({std::move(texture), command.Clip, command.Material, firstIndex, count});
    }

    Upload<DrawList::Vertex>(GL_ARRAY_BUFFER, copy.Vertices, content.Vertices);
    Upload<std::uint32_t>(GL_ELEMENT_ARRAY_BUFFER, copy.Indices, content.Indices);
    using Vertex = DrawList::Vertex;
    const auto set = [](Attribute attribute, int size, GLenum type, std::size_t offset) {
        const auto index = static_cast<GLuint>(attribute);
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE ? GL_TRUE : GL_FALSE,
            sizeof(Vertex), reinterpret_cast<const void*>(offset));
    };
    set(Attribute::Position, 3, GL_FLOAT, offsetof(Vertex, Position));
    set(Attribute::Coordinates, 2, GL_FLOAT, offsetof(Vertex, Coordinates));
    set(Attribute::Color, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Color));
}

void Lists::AddGlyphs(
    const DrawList& list, const DrawList::GlyphRun& run, float pixelsPerUnit, Content& content) {
    const Matrix4& placement = run.Placement;
    const float scale = Length(Vector3(placement[1])) * pixelsPerUnit;
    if (!(scale > 0))
        return;
    // Upright text is aligned to whole pixels, which makes it sharp.
    const bool isUpright = placement[0].y == 0 && placement[0].z == 0 && placement[1].x == 0 &&
                           placement[1].z == 0 && placement[0].x > 0 && placement[0].x == placement[1].y;
    for (std::uint32_t i = 0; i < run.Count; ++i) {
        const DrawList::Glyph& glyph = list.Glyphs()[run.First + i];
        // The pen's position in pixels.
        Vector2 pen = glyph.Position * scale;
        float offset = 0;
        if (isUpright) {
            const Vector2 shift = Vector2(placement[3]) * pixelsPerUnit;
            const Vector2 place = pen + shift;
            const float left = std::floor(place.x + 0.125f);
            offset = std::max(place.x - left, 0.0f);
            pen = Vector2(left, std::round(place.y)) - shift;
        }
        const GlyphAtlas::Place found = _atlas.PlaceOf(run.Font, glyph.Number, run.Size * scale, offset);
        if (found.Pixels.Width <= 0)
            continue;
        const auto first = static_cast<std::uint32_t>(content.Vertices.size());
        for (const Vector2& corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
            const Vector2 position = (pen + found.Pixels.Min() + corner * found.Pixels.Size()) / scale;
            content.Vertices.push_back({TransformPoint(placement, Vector3(position, 0)),
                found.Coordinates.Min() + corner * found.Coordinates.Size() + InAtlas, run.Color});
        }
        for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u})
            content.Indices.push_back(first + corner);
    }
}

void Lists::RemoveStaleCopies() {
    std::erase_if(_copies, [](const auto& entry) { return !entry.second.Original; });
}

}
