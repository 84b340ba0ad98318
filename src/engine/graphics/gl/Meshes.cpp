#include "engine/graphics/gl/Meshes.h"

#include <cstddef>

namespace Engine::Gl {

namespace {

struct Vertex {
    Vector3 Position;
    Vector3 Normal = Axis::Up;
    Vector2 Coordinates;
    Color32 Color{255, 255, 255};
};

void SetAttribute(
    Attribute attribute, int size, GLenum type, bool isNormalized, std::size_t stride, std::size_t offset) {
    const auto index = static_cast<GLuint>(attribute);
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, isNormalized ? GL_TRUE : GL_FALSE, static_cast<GLsizei>(stride),
        reinterpret_cast<const void*>(offset));
}

void Upload(const Mesh& mesh, Meshes::Copy& copy) {
    const std::size_t count = mesh.Positions().size();
    std::vector<Vertex> vertices(count);
    for (std::size_t i = 0; i < count; ++i) {
        Vertex& vertex = vertices[i];
        vertex.Position = mesh.Positions()[i];
        if (i < mesh.Normals().size())
            vertex.Normal = mesh.Normals()[i];
        if (i < mesh.Coordinates().size())
            vertex.Coordinates = mesh.Coordinates()[i];
        if (i < mesh.Colors().size())
            vertex.Color = mesh.Colors()[i];
    }
    // The weights of bones come after all vertices, since few meshes have them.
    const std::size_t size = count * sizeof(Vertex);
    copy.HasBones = count > 0 && mesh.BoneWeights().size() == count;
    const std::size_t sizeOfBones = copy.HasBones ? count * sizeof(BoneWeight) : 0;
    glBindBuffer(GL_ARRAY_BUFFER, copy.Vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size + sizeOfBones), nullptr, GL_DYNAMIC_DRAW);
    glBufferSubData(GL_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(size), vertices.data());
    SetAttribute(Attribute::Position, 3, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, Position));
    SetAttribute(Attribute::Normal, 3, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, Normal));
    SetAttribute(Attribute::Coordinates, 2, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, Coordinates));
    SetAttribute(Attribute::Color, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), offsetof(Vertex, Color));
    if (copy.HasBones) {
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(size), static_cast<GLsizeiptr>(sizeOfBones),
            mesh.BoneWeights().data());
        SetAttribute(Attribute::Bones, 4, GL_UNSIGNED_SHORT, false, sizeof(BoneWeight),
            size + offsetof(BoneWeight, Bones));
        SetAttribute(
            Attribute::Weights, 4, GL_FLOAT, false, sizeof(BoneWeight), size + offsetof(BoneWeight, Weights));
    }

    Mesh::Indices indices;
    copy.SubMeshes = {0};
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        // Invalid indices are replaced, since they would make the driver read foreign memory.
        for (const std::uint32_t index : mesh.SubMesh(i))
            indices.push_back(index < count ? index : 0);
        copy.SubMeshes.push_back(indices.size());
    }
    Gl::Upload<std::uint32_t>(GL_ELEMENT_ARRAY_BUFFER, copy.Indices, indices);
    UploadedBytes() += size + sizeOfBones;
}

}

const Meshes::Copy& Meshes::Bind(const Mesh& mesh) {
    Copy& copy = _copies[mesh.Id()];
    glBindVertexArray(copy.Array);
    if (copy.Version != mesh.Version()) {
        copy.Original = &mesh;
        copy.Version = mesh.Version();
        Upload(mesh, copy);
    }
    return copy;
}

void Meshes::RemoveStaleCopies() {
    std::erase_if(_copies, [](const auto& entry) { return !entry.second.Original; });
}

}
