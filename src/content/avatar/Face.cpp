#include "content/avatar/Face.h"

#include "content/avatar/Anatomy.h"
#include "content/avatar/Body.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr Color Ink(0.16f, 0.1f, 0.1f);
constexpr Color Iris(0.36f, 0.2f, 0.13f);
constexpr Color LightIris(0.66f, 0.4f, 0.22f);
constexpr Color Pearl(0.97f, 0.96f, 0.94f);
constexpr Color Lip(0.62f, 0.26f, 0.24f);

// Distance between the layers of the face's parts.
constexpr float Layer = 0.0018f;

// Projects a point of the front view onto the head, and lifts it above the surface.
Vector3 OnHead(const Vector2& place, float lift) {
    const Field& head = Body().Head;
    Vector3 point(place.x, place.y, 0.42f);
    for (int i = 0; i < 24; ++i)
        point.z -= head(point) * 0.9f;
    return point + Normalized(GradientOf(head, point)) * lift;
}

SculptedMesh::Vertex Painted(const Vector2& place, float lift, const Color& color) {
    const Vector3 point = OnHead(place, lift);
    return {point, Normalized(GradientOf(Body().Head, point)), color};
}

// A grid of vertices on the face. `placeAt` maps a share of the columns (left to right) and of the rows (top
// down) to a point of the front view.
template <class F>
SculptedMesh Sheet(int columns, int rows, int layer, const Color& color, const F& placeAt) {
    SculptedMesh mesh;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const Vector2 place = placeAt(static_cast<float>(column) / static_cast<float>(columns),
                static_cast<float>(row) / static_cast<float>(rows));
            mesh.Vertices.push_back(Painted(place, Layer * static_cast<float>(layer), color));
        }
    }
    const auto width = static_cast<std::uint32_t>(columns + 1);
    for (std::uint32_t row = 0; row < static_cast<std::uint32_t>(rows); ++row) {
        for (std::uint32_t column = 0; column + 1 < width; ++column) {
            const std::uint32_t upper = row * width + column;
            // In the front view, the figure's right is on the left. This order of corners faces outwards.
            mesh.Indices.insert(mesh.Indices.end(),
                {upper, upper + width, upper + width + 1, upper, upper + width + 1, upper + 1});
        }
    }
    return mesh;
}

SculptedMesh Disc(
    const Vector2& center, const Vector2& radii, int layer, const Color& color, int segments = 20) {
    constexpr int Rings = 2;
    SculptedMesh mesh;
    const float lift = Layer * static_cast<float>(layer);
    mesh.Vertices.push_back(Painted(center, lift, color));
    for (int ring = 1; ring <= Rings; ++ring) {
        for (int i = 0; i < segments; ++i) {
            const float angle = static_cast<float>(i) / static_cast<float>(segments) * 360 * DegreesToRadians;
            const Vector2 way =
                Vector2(std::cos(angle), std::sin(angle)) * (static_cast<float>(ring) / Rings);
            mesh.Vertices.push_back(Painted(center + way * radii, lift, color));
        }
    }
    const auto count = static_cast<std::uint32_t>(segments);
    for (std::uint32_t i = 0; i < count; ++i) {
        const std::uint32_t next = (i + 1) % count;
        mesh.Indices.insert(mesh.Indices.end(), {0, 1 + i, 1 + next});
        mesh.Indices.insert(
            mesh.Indices.end(), {1 + i, 1 + count + i, 1 + count + next, 1 + i, 1 + count + next, 1 + next});
    }
    return mesh;
}

BoneWeight SharedWithHead(Bone bone, float share) {
    return {{static_cast<std::uint16_t>(bone), static_cast<std::uint16_t>(Bone::Head)}, {share, 1 - share}};
}

SculptedMesh Follow(SculptedMesh mesh, Bone bone) {
    for (SculptedMesh::Vertex& vertex : mesh.Vertices)
        vertex.Weights = WeightedTo(bone);
    return mesh;
}

struct Eye {
    float Side;
    Bone Lid;
    Bone Brow;
};

constexpr Vector2 EyeRadii(0.06f, 0.08f);

void AddEye(SculptedMesh& face, const Eye& eye) {
    const Vector2 center(Vector2(0.128f * eye.Side, BindPointOf(eye.Lid).y));
    face.Add(Follow(Disc(center, EyeRadii, 1, Pearl), Bone::Head));
    const Vector2 gaze = center + Vector2(-0.006f * eye.Side, -0.004f);
    SculptedMesh iris = Disc(gaze, EyeRadii * Vector2(0.8f, 0.84f), 2, Iris);
    iris.Paint([&](const SculptedMesh::Vertex& vertex) {
        return Lerp(LightIris, Iris, SmoothStep(-0.06f, 0.035f, vertex.Position.y - gaze.y));
    });
    iris.Add(Disc(gaze + Vector2(0, 0.006f), EyeRadii * 0.46f, 3, Ink, 16));
    iris.Add(Disc(gaze + Vector2(-0.016f, 0.03f), {0.014f, 0.017f}, 4, Color::White, 12));
    iris.Add(Disc(gaze + Vector2(0.017f, -0.03f), {0.007f, 0.008f}, 4, Color::White, 8));
    face.Add(Follow(std::move(iris), Bone::Eyes));

    // The upper edge of the lid is fixed, and the lower one follows the lid's bone. While the eye is open,
    // both lie on each other. The lashes follow the lid's lower edge.
    constexpr int Columns = 16;
    constexpr int Rows = 4;
    const auto edgeAt = [&](float column, float more) {
        const float angle = (180 - 180 * column) * DegreesToRadians;
        return center + Vector2(std::cos(angle), std::sin(angle)) * (EyeRadii + Vector2(0.003f + more));
    };
    SculptedMesh lid =
        Sheet(Columns, Rows, 5, Color::White, [&](float column, float) { return edgeAt(column, 0); });
    for (std::size_t i = 0; i < lid.Vertices.size(); ++i) {
        // From the side, white would be seen between the eye and an upper edge above it.
        if (i <= Columns)
            lid.Vertices[i].Position -= lid.Vertices[i].Normal * (3.5f * Layer);
        lid.Vertices[i].Skin = 1;
        lid.Vertices[i].Weights = SharedWithHead(eye.Lid, static_cast<float>(i / (Columns + 1)) / Rows);
    }
    face.Add(lid);
    SculptedMesh lashes = Follow(
        Sheet(Columns, 1, 6, Ink,
            [&](float column, float row) {
                const float outer = eye.Side > 0 ? column : 1 - column;
                const float thickness = 0.021f * SmoothStep(0, 0.45f, outer) * SmoothStep(1.02f, 0.9f, outer);
                // The lashes end in a small point at the outer corner.
                const Vector2 point = Vector2(0.014f * eye.Side, 0.008f) * SmoothStep(0.8f, 1, outer);
                return edgeAt(column, (1 - row) * thickness - 0.004f) + point;
            }),
        eye.Lid);
    // A closed lid turns the lashes over, so they need back faces.
    const Mesh::Indices seen = lashes.Indices;
    lashes.Indices.insert(lashes.Indices.end(), seen.rbegin(), seen.rend());
    face.Add(lashes);

    const Vector2 brow(BindPointOf(eye.Brow));
    SculptedMesh hair = Sheet(10, 1, 2, {0.8f, 0.8f, 0.8f}, [&](float column, float row) {
        const float across = column * 2 - 1;
        const float outer = across * eye.Side;
        const float thickness = 0.013f * std::sqrt(std::max(1 - across * across * 0.92f, 0.0f));
        return brow + Vector2(across * 0.062f,
                          0.014f * (1 - across * across) - 0.006f * outer + (0.5f - row) * 2 * thickness);
    });
    for (SculptedMesh::Vertex& vertex : hair.Vertices)
        vertex.Hair = 1;
    face.Add(Follow(std::move(hair), eye.Brow));
}

// Adds the mouth, which opens downwards from the line of the smile.
void AddMouth(SculptedMesh& face) {
    const Vector2 center(BindPointOf(Bone::Mouth));
    const auto line = [&](float across) {
        return center + Vector2(across * 0.058f, 0.02f * across * across - 0.004f);
    };
    // Thinning keeps the border between two sheets. As a single one, the mouth would vanish in the distance.
    SculptedMesh mouth;
    for (const float half : {0.0f, 1.0f}) {
        mouth.Add(Sheet(14, 1, 1, Lip, [&](float column, float row) {
            const float across = column * 2 - 1;
            const float depth = 0.012f * std::sqrt(std::max(1 - across * across * 0.96f, 0.0f));
            return line(across) - Vector2(0, (half + row) / 2 * depth);
        }));
    }
    face.Add(Follow(std::move(mouth), Bone::Mouth));
}

}

SculptedMesh ModelFace() {
    SculptedMesh face;
    AddEye(face, {-1, Bone::LeftLid, Bone::LeftBrow});
    AddEye(face, {1, Bone::RightLid, Bone::RightBrow});
    AddMouth(face);
    return face;
}

}
