/*
 * Turns fields into triangle meshes, then cuts, hems, colours and shades them. Polygonize samples
 * the field into a Grid, puts a vertex into each cell that the surface crosses, joins these
 * vertices and hands the mesh to Simplified. Cut is the base of CutAway, Painted and Striped: it
 * splits triangles where a field is 0 and gives each half its own vertices there, which keeps
 * colour edges sharp. BakeOcclusion multiplies the colours in place, while painting with a plain
 * colour replaces them, so shading belongs after such painting.
 */
#include "sculpting/SculptedMesh.h"

#include "sculpting/Simplification.h"

#include <set>

namespace Sculpting {

using namespace Engine;

namespace {

// Samples a field at the corners of a grid of cells in a box.
class Grid {
public:
    // Corners outnumber cells by one along each axis, so the last corner's index plus 1 is the
    // size of `_values`. A box 1 wide with cells of 0.3 gets 4 cells and reaches 0.2 past its end.
    // `_counts` must stay declared before `_values`, which is sized from it.
    Grid(const Field& field, const Bounds& box, float size)
        : _start(box.Min())
        , _size(size)
        , _counts(glm::ceil(box.Size() / size))
        , _values(IndexOf(_counts) + 1) {
        // Blocks of cells that are far from the surface are filled with a single sample.
        constexpr int Side = 6;
        for (int z = 0; z <= _counts.z; z += Side) {
            for (int y = 0; y <= _counts.y; y += Side) {
                for (int x = 0; x <= _counts.x; x += Side)
                    Fill(field, {x, y, z}, Side);
            }
        }
    }

    const Vector3Int& Counts() const { return _counts; }

    Vector3 PlaceOf(const Vector3Int& corner) const { return _start + Vector3(corner) * _size; }

    std::size_t IndexOf(const Vector3Int& corner) const {
        return (static_cast<std::size_t>(corner.z) * static_cast<std::size_t>(_counts.y + 1) +
                   static_cast<std::size_t>(corner.y)) *
                   static_cast<std::size_t>(_counts.x + 1) +
               static_cast<std::size_t>(corner.x);
    }

    float At(const Vector3Int& corner) const { return _values[IndexOf(corner)]; }

private:
    void Fill(const Field& field, const Vector3Int& first, int side) {
        const Vector3Int last = glm::min(first + side - 1, _counts);
        // A block spans at most 5 cells between its outer corners, so these are no more than about
        // 4.3 cells from the middle, while the limit is 8.4 cells. In a far block just the sign of
        // the values matters.
        const float middle = field((PlaceOf(first) + PlaceOf(last)) * 0.5f);
        // Blended and stretched fields overstate distances a little, so the limit has some tolerance.
        const bool isFar = std::abs(middle) > _size * static_cast<float>(side) * 1.4f;
        for (int z = first.z; z <= last.z; ++z) {
            for (int y = first.y; y <= last.y; ++y) {
                for (int x = first.x; x <= last.x; ++x)
                    _values[IndexOf({x, y, z})] = isFar ? middle : field(PlaceOf({x, y, z}));
            }
        }
    }

    Vector3 _start;
    float _size;
    Vector3Int _counts;
    std::vector<float> _values;
};

// Moves a point onto the surface by Newton steps, at most as far as `reach`, and returns the normal there.
Vector3 ProjectOntoSurface(const Field& field, Vector3& point, float reach) {
    const Vector3 start = point;
    Vector3 slope = GradientOf(field, point);
    for (int i = 0; i < 3; ++i) {
        // The lower limit keeps steps small where the gradient nearly vanishes. Otherwise a step
        // is as long as the value divided by the slope's length: 0.1 at a slope of 2 moves the
        // point by 0.05.
        const float steepness = std::max(LengthSquared(slope), 0.05f);
        point -= slope * (field(point) / steepness);
        slope = GradientOf(field, point);
    }
    // At a sharp edge the steps might diverge.
    point = start + ClampLength(point - start, reach);
    return Normalized(slope);
}

constexpr std::array<Vector3Int, 3> Axes{Vector3Int(1, 0, 0), Vector3Int(0, 1, 0), Vector3Int(0, 0, 1)};

}

SculptedMesh& SculptedMesh::Add(const SculptedMesh& other) {
    // Taken before the insertion, since the added indices have to be shifted by the number of
    // vertices that were already here.
    const auto first = static_cast<std::uint32_t>(Vertices.size());
    Vertices.insert(Vertices.end(), other.Vertices.begin(), other.Vertices.end());
    for (const std::uint32_t index : other.Indices)
        Indices.push_back(first + index);
    return *this;
}

SculptedMesh WithMirrorImage(const SculptedMesh& mesh) {
    SculptedMesh twin = mesh;
    for (SculptedMesh::Vertex& vertex : twin.Vertices) {
        vertex.Position.x *= -1;
        vertex.Normal.x *= -1;
    }
    // Mirroring reverses the winding of the triangles, so two corners are swapped to restore it.
    for (std::size_t i = 0; i < twin.Indices.size(); i += 3)
        std::swap(twin.Indices[i], twin.Indices[i + 1]);
    return twin.Add(mesh);
}

// Surface nets: each cell that contains a part of the surface gets one vertex, and each grid edge that
// crosses the surface gets a quad between the vertices of the four cells around it.
SculptedMesh Polygonize(const Field& field, const Bounds& box, float size, float tolerance) {
    const Grid grid(field, box, size);
    const Vector3Int counts = grid.Counts();
    // Indexed by a cell's lowest corner; ~0u marks a cell without a vertex.
    std::vector<std::uint32_t> vertexOf(grid.IndexOf(counts) + 1, ~0u);
    SculptedMesh mesh;
    for (int z = 0; z < counts.z; ++z) {
        for (int y = 0; y < counts.y; ++y) {
            for (int x = 0; x < counts.x; ++x) {
                const Vector3Int cell(x, y, z);
                Vector3 sum(0);
                float crossings = 0;
                for (std::size_t axis = 0; axis < 3; ++axis) {
                    const Vector3Int& other = Axes[(axis + 1) % 3];
                    const Vector3Int& third = Axes[(axis + 2) % 3];
                    for (const Vector3Int& from : {cell, cell + other, cell + third, cell + other + third}) {
                        const float start = grid.At(from);
                        const float end = grid.At(from + Axes[axis]);
                        // Exactly 0 counts as outside. Past this test one value is negative and
                        // the other is not, so their difference below can't be 0. Values of -1 and
                        // 3 put the crossing at a share of 0.25.
                        if ((start < 0) == (end < 0))
                            continue;
                        sum += Vector3(from - cell) + Vector3(Axes[axis]) * (start / (start - end));
                        ++crossings;
                    }
                }
                if (crossings == 0)
                    continue;
                SculptedMesh::Vertex vertex{grid.PlaceOf(cell) + sum / crossings * size, {}};
                // The average of the crossings lies beside a curved surface, so the vertex is
                // pulled onto it, but by no more than 0.6 cells so that it stays near its cell.
                vertex.Normal = ProjectOntoSurface(field, vertex.Position, size * 0.6f);
                vertexOf[grid.IndexOf(cell)] = static_cast<std::uint32_t>(mesh.Vertices.size());
                mesh.Vertices.push_back(vertex);
            }
        }
    }
    // Starts at 1 because a quad also needs the cells before the corner. Grid edges on the border
    // of the box get no quad, so a surface that leaves the box ends in an open edge.
    for (int z = 1; z < counts.z; ++z) {
        for (int y = 1; y < counts.y; ++y) {
            for (int x = 1; x < counts.x; ++x) {
                const Vector3Int corner(x, y, z);
                for (std::size_t axis = 0; axis < 3; ++axis) {
                    const bool isInside = grid.At(corner) < 0;
                    if (isInside == (grid.At(corner + Axes[axis]) < 0))
                        continue;
                    const Vector3Int& other = Axes[(axis + 1) % 3];
                    const Vector3Int& third = Axes[(axis + 2) % 3];
                    // These four cells share the crossed edge, so each of them got a vertex above.
                    // Their order makes the quad face along the axis, which is outwards if the
                    // corner is inside; otherwise the swap below reverses it.
                    std::array<std::uint32_t, 4> around{vertexOf[grid.IndexOf(corner)],
                        vertexOf[grid.IndexOf(corner - other)],
                        vertexOf[grid.IndexOf(corner - other - third)],
                        vertexOf[grid.IndexOf(corner - third)]};
                    if (!isInside)
                        std::swap(around[1], around[3]);
                    const auto gap = [&](std::size_t a, std::size_t b) {
                        return Distance(mesh.Vertices[around[a]].Position, mesh.Vertices[around[b]].Position);
                    };
                    // Splits the quad along its shorter diagonal. A turn of 1 gives the triangles
                    // 1, 2, 3 and 1, 3, 0, with the same winding.
                    const std::size_t turn = gap(0, 2) <= gap(1, 3) ? 0 : 1;
                    for (const std::size_t i : {0, 1, 2, 0, 2, 3})
                        mesh.Indices.push_back(around[(i + turn) % 4]);
                }
            }
        }
    }
    return Simplified(mesh, tolerance, 0.1f);
}

Halves Cut(const SculptedMesh& mesh, const Field& field) {
    std::vector<float> values;
    values.reserve(mesh.Vertices.size());
    for (const SculptedMesh::Vertex& vertex : mesh.Vertices)
        values.push_back(field(vertex.Position));

    Halves halves;
    using Places = std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t>;
    // New vertices by the two ends of the edge that was cut. A vertex that is taken over has itself at both
    // ends.
    std::array<Places, 2> places;
    // The key ignores the edge's direction, so neighbouring triangles share the new vertex, and
    // both halves compute it from the same ends and meet without a gap. Weights come from the end
    // with the lower index and are not blended.
    const auto vertexAt = [&](std::size_t side, std::uint32_t a, std::uint32_t b) {
        const auto key = std::minmax(a, b);
        const auto [place, isNew] = places[side].try_emplace(key, 0);
        if (isNew) {
            SculptedMesh& half = side == 0 ? halves.Inside : halves.Outside;
            place->second = static_cast<std::uint32_t>(half.Vertices.size());
            const SculptedMesh::Vertex& from = mesh.Vertices[key.first];
            const SculptedMesh::Vertex& to = mesh.Vertices[key.second];
            // A vertex that is taken over would divide 0 by 0 here, so its share is set directly.
            const float share = a == b ? 0 : values[key.first] / (values[key.first] - values[key.second]);
            half.Vertices.push_back({Lerp(from.Position, to.Position, share),
                Normalized(Lerp(from.Normal, to.Normal, share)), Lerp(from.Color, to.Color, share),
                Lerp(from.Skin, to.Skin, share), Lerp(from.Hair, to.Hair, share), from.Weights});
        }
        return place->second;
    };
    for (std::size_t i = 0; i < mesh.Indices.size(); i += 3) {
        for (std::size_t side = 0; side < 2; ++side) {
            const auto isHere = [&](std::uint32_t vertex) { return (values[vertex] < 0) == (side == 0); };
            // Gathers the triangle's part on this side, in its winding order. With one corner
            // inside, the inside gets 3 corners and the outside 4, which the fan below turns into
            // 1 and 2 triangles. A side without corners gets none.
            std::vector<std::uint32_t> corners;
            for (std::size_t corner = 0; corner < 3; ++corner) {
                const std::uint32_t from = mesh.Indices[i + corner];
                const std::uint32_t to = mesh.Indices[i + (corner + 1) % 3];
                if (isHere(from))
                    corners.push_back(vertexAt(side, from, from));
                if (isHere(from) != isHere(to))
                    corners.push_back(vertexAt(side, from, to));
            }
            SculptedMesh& half = side == 0 ? halves.Inside : halves.Outside;
            for (std::size_t corner = 2; corner < corners.size(); ++corner)
                half.Indices.insert(half.Indices.end(), {corners[0], corners[corner - 1], corners[corner]});
        }
    }
    return halves;
}

SculptedMesh CutAway(const SculptedMesh& mesh, const Field& field) {
    return Cut(mesh, field).Outside;
}

SculptedMesh Hemmed(SculptedMesh mesh, float thickness) {
    // All edges in the direction in which their triangle has them. An edge without its opposite is open.
    std::set<std::pair<std::uint32_t, std::uint32_t>> edges;
    for (std::size_t i = 0; i < mesh.Indices.size(); ++i)
        edges.emplace(mesh.Indices[i], mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]);
    std::map<std::uint32_t, Vector3> ways;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> open;
    for (const auto& [from, to] : edges) {
        if (edges.contains({to, from}))
            continue;
        open.emplace_back(from, to);
        // The cross product of the edge and the normal points away from the triangle, along the
        // cloth. The sum over the open edges at a vertex gives the direction in which the cloth
        // ends there.
        const Vector3 along = Normalized(mesh.Vertices[to].Position - mesh.Vertices[from].Position);
        for (const std::uint32_t vertex : {from, to})
            ways[vertex] += Cross(along, mesh.Vertices[vertex].Normal);
    }
    // Three rows of new vertices: the open edge with a normal between the two faces, the rim of the cloth,
    // and a darker row further inside.
    std::map<std::uint32_t, std::uint32_t> places;
    for (const auto& [vertex, way] : ways) {
        places[vertex] = static_cast<std::uint32_t>(mesh.Vertices.size());
        SculptedMesh::Vertex rim = mesh.Vertices[vertex];
        const Vector3 normal = rim.Normal;
        const Vector3 out = Normalized(way);
        rim.Normal = Normalized(normal + out);
        mesh.Vertices.push_back(rim);
        // With a thickness of 0.02, the rim lies 0.006 outwards and 0.007 below the edge, and the
        // last row 0.002 outwards and 0.02 below it.
        rim.Position += out * (thickness * 0.3f) - normal * (thickness * 0.35f);
        rim.Normal = out;
        mesh.Vertices.push_back(rim);
        rim.Position -= out * (thickness * 0.2f) + normal * (thickness * 0.65f);
        rim.Color = rim.Color * Color(0.6f, 0.6f, 0.6f);
        mesh.Vertices.push_back(rim);
    }
    // The strip runs from b to a, against the direction of the open edge, so that its winding
    // continues that of the cloth.
    for (const auto& [from, to] : open) {
        const std::uint32_t a = places[from];
        const std::uint32_t b = places[to];
        for (const std::uint32_t row : {0u, 1u})
            mesh.Indices.insert(
                mesh.Indices.end(), {b + row, a + row, a + row + 1, b + row, a + row + 1, b + row + 1});
    }
    return mesh;
}

SculptedMesh Painted(const SculptedMesh& mesh, const Field& field, const Color& color) {
    Halves halves = Cut(mesh, field);
    halves.Inside.Paint(color);
    halves.Outside.Add(halves.Inside);
    return std::move(halves.Outside);
}

SculptedMesh Striped(SculptedMesh mesh, const Field& field, float distance, float width, const Color& color) {
    float last = 0;
    for (const SculptedMesh::Vertex& vertex : mesh.Vertices)
        last = std::max(last, field(vertex.Position));
    // Each band is cut out with its own two cuts, since a single test for each vertex would miss bands that
    // are thinner than a triangle.
    SculptedMesh striped;
    // Moves everything below `end` from `mesh` to `striped`, so the ends must rise from call to
    // call. With a distance of 0.5, a width of 0.1 and a largest value of 0.7, the cuts lie at 0,
    // 0.1, 0.5 and 0.6.
    const auto take = [&](float end, bool isBand) {
        Halves halves = Cut(mesh, [&](const Vector3& point) { return field(point) - end; });
        if (isBand)
            halves.Inside.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * color; });
        striped.Add(halves.Inside);
        mesh = std::move(halves.Outside);
    };
    // `distance` must be positive, or the loop would not end. Parts with negative values go into
    // the first, unpainted piece.
    for (float start = 0; start <= last; start += distance) {
        take(start, false);
        take(start + width, true);
    }
    return std::move(striped.Add(mesh));
}

void BakeOcclusion(SculptedMesh& mesh, const Field& field, float reach, float strength) {
    constexpr int Steps = 4;
    for (SculptedMesh::Vertex& vertex : mesh.Vertices) {
        // Along the normal of an unoccluded surface, the field equals the distance from it. Where the field
        // is smaller, another surface is near and occludes the vertex.
        float closed = 0;
        float whole = 0;
        for (int step = 1; step <= Steps; ++step) {
            const float way = reach * static_cast<float>(step) / Steps;
            const float share = 1 / static_cast<float>(step);
            // Gives 0 if no other surface is nearer than the vertex's own, 0.5 if the field is
            // half of `way`, and 1 if the sample is inside a solid. The four samples weigh 1, 1/2,
            // 1/3 and 1/4, so near surfaces darken more.
            closed += share * Clamp01(1 - field(vertex.Position + vertex.Normal * way) / way);
            whole += share;
        }
        const float light = 1 - strength * closed / whole;
        vertex.Color = vertex.Color * Color(light, light, light);
    }
}

}
