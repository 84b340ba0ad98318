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

// How far layers of paint lie above each other.
constexpr float Layer = 0.0018f;

// The point of the head that is seen there from the front.
Vector3 OnHead(const Vector2& place, float lift) {
    const Field& head = Body().Head;
    Vector3 point(place.x, place.y, 0.42f);
    for (int i = 0; i < 24; ++i)
        point.z -= head(point) * 0.9f;
    return point + Normalized(SlopeOf(head, point)) * lift;
}

Form::Vertex Painted(const Vector2& place, float lift, const Color& color) {
    const Vector3 point = OnHead(place, lift);
    return {point, Normalized(SlopeOf(Body().Head, point)), color};
}

// A sheet of rows and columns over the face. The function gives a place for each share of the columns, from
// left to right, and of the rows, from the top down.
template <class F>
Form Sheet(int columns, int rows, int layer, const Color& color, const F& placeAt) {
    Form form;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const Vector2 place = placeAt(static_cast<float>(column) / static_cast<float>(columns),
                static_cast<float>(row) / static_cast<float>(rows));
            form.Vertices.push_back(Painted(place, Layer * static_cast<float>(layer), color));
        }
    }
    const auto width = static_cast<std::uint32_t>(columns + 1);
    for (std::uint32_t row = 0; row < static_cast<std::uint32_t>(rows); ++row) {
        for (std::uint32_t column = 0; column + 1 < width; ++column) {
            const std::uint32_t upper = row * width + column;
            // Seen from the front, the figure's right is on the left.
            form.Indices.insert(form.Indices.end(),
                {upper, upper + width, upper + width + 1, upper, upper + width + 1, upper + 1});
        }
    }
    return form;
}

Form Disc(const Vector2& center, const Vector2& radii, int layer, const Color& color, int segments = 20) {
    constexpr int Rings = 2;
    Form form;
    const float lift = Layer * static_cast<float>(layer);
    form.Vertices.push_back(Painted(center, lift, color));
    for (int ring = 1; ring <= Rings; ++ring) {
        for (int i = 0; i < segments; ++i) {
            const float angle = static_cast<float>(i) / static_cast<float>(segments) * 360 * DegreesToRadians;
            const Vector2 way =
                Vector2(std::cos(angle), std::sin(angle)) * (static_cast<float>(ring) / Rings);
            form.Vertices.push_back(Painted(center + way * radii, lift, color));
        }
    }
    const auto count = static_cast<std::uint32_t>(segments);
    for (std::uint32_t i = 0; i < count; ++i) {
        const std::uint32_t next = (i + 1) % count;
        form.Indices.insert(form.Indices.end(), {0, 1 + i, 1 + next});
        form.Indices.insert(
            form.Indices.end(), {1 + i, 1 + count + i, 1 + count + next, 1 + i, 1 + count + next, 1 + next});
    }
    return form;
}

BoneWeight Between(Bone bone, float share) {
    return {{static_cast<std::uint16_t>(bone), static_cast<std::uint16_t>(Bone::Head)}, {share, 1 - share}};
}

Form Follow(Form form, Bone bone) {
    for (Form::Vertex& vertex : form.Vertices)
        vertex.Weights = Only(bone);
    return form;
}

struct Eye {
    float Side;
    Bone Lid;
    Bone Brow;
};

constexpr Vector2 EyeRadii(0.06f, 0.08f);

void AddEye(Form& face, const Eye& eye) {
    const Vector2 center(Vector2(0.128f * eye.Side, ModelPointOf(eye.Lid).y));
    face.Add(Follow(Disc(center, EyeRadii, 1, Pearl), Bone::Head));
    const Vector2 gaze = center + Vector2(-0.006f * eye.Side, -0.004f);
    Form iris = Disc(gaze, EyeRadii * Vector2(0.8f, 0.84f), 2, Iris);
    iris.Paint([&](const Form::Vertex& vertex) {
        return Lerp(LightIris, Iris, Step(-0.06f, 0.035f, vertex.Position.y - gaze.y));
    });
    iris.Add(Disc(gaze + Vector2(0, 0.006f), EyeRadii * 0.46f, 3, Ink, 16));
    iris.Add(Disc(gaze + Vector2(-0.016f, 0.03f), {0.014f, 0.017f}, 4, Color::White, 12));
    iris.Add(Disc(gaze + Vector2(0.017f, -0.03f), {0.007f, 0.008f}, 4, Color::White, 8));
    face.Add(Follow(std::move(iris), Bone::Eyes));

    // The lid's upper edge stays, the lower one comes down; open, they lie on each other. The lashes are on
    // it.
    constexpr int Columns = 16;
    constexpr int Rows = 4;
    const auto edgeAt = [&](float column, float more) {
        const float angle = (180 - 180 * column) * DegreesToRadians;
        return center + Vector2(std::cos(angle), std::sin(angle)) * (EyeRadii + Vector2(0.003f + more));
    };
    Form lid = Sheet(Columns, Rows, 5, Color::White, [&](float column, float) { return edgeAt(column, 0); });
    for (std::size_t i = 0; i < lid.Vertices.size(); ++i) {
        lid.Vertices[i].Skin = 1;
        lid.Vertices[i].Weights = Between(eye.Lid, static_cast<float>(i / (Columns + 1)) / Rows);
    }
    face.Add(lid);
    Form lashes =
        Follow(Sheet(Columns, 1, 6, Ink,
                   [&](float column, float row) {
                       const float outer = eye.Side > 0 ? column : 1 - column;
                       const float thickness = 0.021f * Step(0, 0.45f, outer) * Step(1.02f, 0.9f, outer);
                       // They end in a small point to the side.
                       const Vector2 point = Vector2(0.014f * eye.Side, 0.008f) * Step(0.8f, 1, outer);
                       return edgeAt(column, (1 - row) * thickness - 0.004f) + point;
                   }),
            eye.Lid);
    // A closed lid turns them over.
    const Mesh::Indices seen = lashes.Indices;
    lashes.Indices.insert(lashes.Indices.end(), seen.rbegin(), seen.rend());
    face.Add(lashes);

    const Vector2 brow(ModelPointOf(eye.Brow));
    Form hair = Sheet(10, 1, 2, {0.8f, 0.8f, 0.8f}, [&](float column, float row) {
        const float across = column * 2 - 1;
        const float outer = across * eye.Side;
        const float thickness = 0.013f * std::sqrt(std::max(1 - across * across * 0.92f, 0.0f));
        return brow + Vector2(across * 0.062f,
                          0.014f * (1 - across * across) - 0.006f * outer + (0.5f - row) * 2 * thickness);
    });
    for (Form::Vertex& vertex : hair.Vertices)
        vertex.Hair = 1;
    face.Add(Follow(std::move(hair), eye.Brow));
}

// It opens downwards from the line of the smile.
void AddMouth(Form& face) {
    const Vector2 center(ModelPointOf(Bone::Mouth));
    const auto line = [&](float across) {
        return center + Vector2(across * 0.058f, 0.02f * across * across - 0.004f);
    };
    Form mouth = Sheet(14, 3, 1, Lip, [&](float column, float row) {
        const float across = column * 2 - 1;
        const float depth = 0.012f * std::sqrt(std::max(1 - across * across * 0.96f, 0.0f));
        return line(across) - Vector2(0, row * depth);
    });
    face.Add(Follow(std::move(mouth), Bone::Mouth));
}

}

Form ModelFace() {
    Form face;
    AddEye(face, {-1, Bone::LeftLid, Bone::LeftBrow});
    AddEye(face, {1, Bone::RightLid, Bone::RightBrow});
    AddMouth(face);
    return face;
}

}
