#include "engine/graphics/MeshThinning.h"

#include "engine/core/Error.h"
#include "engine/device/KeptResult.h"

#include <map>
#include <numeric>
#include <set>

namespace Engine {

namespace {

// Small parts, such as eyes, get smaller cells, so that they have at least this many along their longest
// side.
constexpr float FewestCells = 4;
// The smallest size of such cells, as a share of the usual size.
constexpr float FinestCell = 0.3f;

// Disjoint sets of numbers, which can be joined. Each set is named by one of its members.
class Groups {
public:
    explicit Groups(std::size_t count)
        : _next(count) {
        std::iota(_next.begin(), _next.end(), 0u);
    }

    std::uint32_t Of(std::uint32_t member) {
        while (_next[member] != member)
            member = _next[member] = _next[_next[member]];
        return member;
    }

    void Join(std::uint32_t a, std::uint32_t b) { _next[Of(a)] = Of(b); }

private:
    std::vector<std::uint32_t> _next;
};

// Whether a part of this size is thinner than a cell, and several cells long.
bool IsPole(const Vector3& size, float cellSize) {
    std::array sides{size.x, size.y, size.z};
    std::ranges::sort(sides);
    return sides[1] < cellSize && sides[2] > FewestCells * cellSize;
}

// `original` has the bones.
Ref<Mesh> MakeMesh(std::vector<Vector3> positions, std::vector<Vector3> normals,
    std::vector<Vector2> coordinates, std::vector<Color32> colors, std::vector<BoneWeight> weights,
    Mesh::Indices indices, const Mesh& original) {
    auto mesh =
        Make<Mesh>(std::move(positions), std::move(normals), std::move(coordinates), std::move(indices));
    mesh->SetColors(std::move(colors));
    mesh->SetBoneWeights(std::move(weights));
    mesh->SetBindPoses(original.BindPoses());
    return mesh;
}

class Thinner {
public:
    Thinner(const Mesh& mesh, float cellSize, ThinningKeeps keeps)
        : _mesh(mesh)
        , _indices(mesh.SubMesh(0))
        , _cellSize(cellSize)
        , _keepsLooks(keeps != ThinningKeeps::OutlineOnly)
        , _keepsRoundThings(keeps == ThinningKeeps::RoundThings)
        , _patches(mesh.Positions().size())
        , _parts(mesh.Positions().size())
        , _points(mesh.Positions().size()) {
        FindPoints();
        if (_keepsLooks) {
            // Colours and normals change smoothly within a patch, and sharply from one patch to another.
            _patches = GroupsOf([](std::uint32_t vertex) { return vertex; });
            _parts = GroupsOf([this](std::uint32_t vertex) { return _points[vertex]; });
        }
        FormClusters();
    }

    Ref<Mesh> Run() {
        std::set<std::array<std::uint32_t, 3>> triangles;
        Mesh::Indices indices;
        for (std::size_t i = 0; i < _indices.size(); i += 3) {
            std::array<std::uint32_t, 3> corners{};
            for (std::size_t corner = 0; corner < 3; ++corner)
                corners[corner] = VertexFor(_indices[i + corner]);
            const auto [a, b, c] = corners;
            if (_positions[a] == _positions[b] || _positions[b] == _positions[c] ||
                _positions[c] == _positions[a])
                continue;
            // Triangles may turn over as their corners move.
            const Vector3 front = Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
            if (_keepsLooks && Dot(front, _normals[a] + _normals[b] + _normals[c]) < 0)
                std::swap(corners[1], corners[2]);
            std::array<std::uint32_t, 3> key = corners;
            std::ranges::sort(key);
            if (triangles.insert(key).second)
                indices.insert(indices.end(), corners.begin(), corners.end());
        }
        return MakeMesh(std::move(_positions), std::move(_normals), std::move(_coordinates),
            std::move(_colors), std::move(_weights), std::move(indices), _mesh);
    }

private:
    // The part, the three coordinates in the grid, the side and the bone.
    using Cell = std::tuple<std::uint32_t, int, int, int, int, int>;

    struct Cluster {
        std::uint32_t Border = 0;
        Vector3 Sum{0};
        float Count = 0;
        // The vertex closest to the average, on the border if there is one; it replaces all others.
        std::uint32_t Middle = 0;
        float DistanceOfMiddle = std::numeric_limits<float>::infinity();
    };

    const Vector3& PlaceOf(std::uint32_t vertex) const { return _mesh.Positions()[vertex]; }

    // Makes one point of all vertices at the same position, so that the surface does not come apart there.
    void FindPoints() {
        const auto isBefore = [this](std::uint32_t a, std::uint32_t b) {
            const Vector3& one = PlaceOf(a);
            const Vector3& other = PlaceOf(b);
            return std::tie(one.x, one.y, one.z) < std::tie(other.x, other.y, other.z);
        };
        std::vector<std::uint32_t> order(_points.size());
        std::iota(order.begin(), order.end(), 0u);
        std::ranges::stable_sort(order, isBefore);
        for (std::size_t i = 0; i < order.size(); ++i)
            _points[order[i]] =
                i > 0 && PlaceOf(order[i - 1]) == PlaceOf(order[i]) ? _points[order[i - 1]] : order[i];
    }

    // For each vertex, the group of vertices that triangles connect it with. Vertices with the same key count
    // as one.
    template <class F>
    std::vector<std::uint32_t> GroupsOf(const F& keyOf) const {
        Groups groups(_points.size());
        for (std::size_t i = 0; i < _indices.size(); i += 3) {
            groups.Join(keyOf(_indices[i]), keyOf(_indices[i + 1]));
            groups.Join(keyOf(_indices[i]), keyOf(_indices[i + 2]));
        }
        std::vector<std::uint32_t> numbers;
        for (std::uint32_t vertex = 0; vertex < _points.size(); ++vertex)
            numbers.push_back(groups.Of(keyOf(vertex)));
        return numbers;
    }

    // The number of the axis direction, from 0 to 5, that the normal is closest to.
    int SideOf(std::uint32_t vertex) const {
        if (!_keepsLooks || vertex >= _mesh.Normals().size())
            return 0;
        const Vector3& normal = _mesh.Normals()[vertex];
        const Vector3 size = glm::abs(normal);
        const int axis = size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
        return normal[axis] < 0 ? axis + 3 : axis;
    }

    int BoneOf(std::uint32_t vertex) const {
        if (vertex >= _mesh.BoneWeights().size())
            return 0;
        const BoneWeight& weight = _mesh.BoneWeights()[vertex];
        return weight.Bones[static_cast<std::size_t>(
            std::ranges::max_element(weight.Weights) - weight.Weights.begin())];
    }

    // For each point, a number for the patches that end there, the same one along a whole border. 0 for
    // points within a patch, and for all points unless round things are kept.
    std::vector<std::uint32_t> FindBorders() const {
        std::vector<std::uint32_t> borders(_points.size());
        if (!_keepsRoundThings)
            return borders;
        // For each point, the edges that leave it: their patch and their end. A border has no edge back.
        std::vector<std::vector<std::pair<std::uint32_t, std::uint32_t>>> edges(_points.size());
        for (std::size_t i = 0; i < _indices.size(); ++i) {
            const std::uint32_t from = _indices[i];
            edges[_points[from]].emplace_back(_patches[from], _points[_indices[i % 3 == 2 ? i - 2 : i + 1]]);
        }
        std::map<std::uint32_t, std::set<std::uint32_t>> patchesAt;
        for (std::uint32_t from = 0; from < edges.size(); ++from) {
            for (const auto& [patch, to] : edges[from]) {
                if (std::ranges::count(edges[to], std::pair(patch, from)) == 0)
                    patchesAt[from].insert(patch);
            }
        }
        std::map<std::set<std::uint32_t>, std::uint32_t> numbers;
        for (const auto& [point, patches] : patchesAt) {
            const auto next = static_cast<std::uint32_t>(numbers.size() + 1);
            borders[point] = numbers.try_emplace(patches, next).first->second;
        }
        return borders;
    }

    // For each vertex, the cell of its point.
    std::vector<Cell> FindCells() const {
        std::map<std::uint32_t, Bounds> boxes;
        for (std::uint32_t vertex = 0; vertex < _points.size(); ++vertex)
            boxes.try_emplace(_parts[vertex], Bounds{PlaceOf(vertex), Vector3(0)})
                .first->second.Include(PlaceOf(vertex));
        std::vector<Cell> cells;
        for (const std::uint32_t point : _points) {
            const Bounds& part = boxes.at(_parts[point]);
            const Vector3 box = part.Size();
            const float size =
                std::clamp(std::max({box.x, box.y, box.z}) / FewestCells, _cellSize * FinestCell, _cellSize);
            // Four cells meet in the axis of a pole. Within one cell it would shrink to a line and vanish.
            const Vector3 origin = IsPole(box, _cellSize) ? part.Center : Vector3(0);
            const Vector3Int cell(glm::floor((PlaceOf(point) - origin) / size));
            cells.emplace_back(
                _parts[point], cell.x, cell.y, cell.z, _keepsRoundThings ? SideOf(point) : 0, BoneOf(point));
        }
        return cells;
    }

    void FormClusters() {
        const std::vector<Cell> cells = FindCells();
        const std::vector<std::uint32_t> borders = FindBorders();
        // Each border has clusters of its own, so that a seam or a stripe keeps its width. The other points
        // of a cell join a border of their patch, if there is one.
        std::map<std::pair<Cell, std::uint32_t>, std::uint32_t> borderOfPatch;
        for (std::uint32_t vertex = 0; vertex < _points.size(); ++vertex) {
            if (const std::uint32_t border = borders[_points[vertex]])
                borderOfPatch.try_emplace({cells[vertex], _patches[vertex]}, border);
        }
        std::map<std::pair<Cell, std::uint32_t>, std::uint32_t> numbers;
        std::map<std::uint32_t, std::uint32_t> clusterOf;
        for (std::uint32_t point = 0; point < _points.size(); ++point) {
            if (_points[point] != point)
                continue;
            std::uint32_t border = borders[point];
            if (const auto nearby = borderOfPatch.find({cells[point], _patches[point]});
                border == 0 && nearby != borderOfPatch.end())
                border = nearby->second;
            const auto next = static_cast<std::uint32_t>(_clusters.size());
            const auto [number, isNew] = numbers.try_emplace({cells[point], border}, next);
            if (isNew)
                _clusters.emplace_back(border);
            Cluster& cluster = _clusters[number->second];
            cluster.Sum += PlaceOf(point);
            ++cluster.Count;
            clusterOf[point] = number->second;
        }
        for (const auto& [point, number] : clusterOf) {
            Cluster& cluster = _clusters[number];
            const float distance = Distance(PlaceOf(point), cluster.Sum / cluster.Count);
            if (borders[point] == cluster.Border && distance < cluster.DistanceOfMiddle) {
                cluster.DistanceOfMiddle = distance;
                cluster.Middle = point;
            }
        }
        for (std::uint32_t& point : _points)
            point = clusterOf.at(point);
    }

    // The new vertex for all vertices of a cluster that are in the same patch and face the same side.
    std::uint32_t VertexFor(std::uint32_t vertex) {
        const std::uint32_t cluster = _points[vertex];
        const auto next = static_cast<std::uint32_t>(_positions.size());
        const auto [place, isNew] = _vertices.try_emplace({cluster, _patches[vertex], SideOf(vertex)}, next);
        if (!isNew)
            return place->second;
        const std::uint32_t middle = _clusters[cluster].Middle;
        const auto take = [](auto& to, const auto& from, std::uint32_t source) {
            if (source < from.size())
                to.push_back(from[source]);
        };
        _positions.push_back(PlaceOf(middle));
        take(_weights, _mesh.BoneWeights(), middle);
        if (_keepsLooks) {
            const bool isAlike = _patches[middle] == _patches[vertex] && SideOf(middle) == SideOf(vertex);
            const std::uint32_t source = isAlike ? middle : vertex;
            _normals.push_back(source < _mesh.Normals().size() ? _mesh.Normals()[source] : Axis::Up);
            take(_coordinates, _mesh.Coordinates(), source);
            take(_colors, _mesh.Colors(), source);
        }
        return next;
    }

    const Mesh& _mesh;
    const Mesh::Indices& _indices;
    const float _cellSize;
    const bool _keepsLooks;
    const bool _keepsRoundThings;
    // For each vertex, its patch.
    std::vector<std::uint32_t> _patches;
    // For each vertex, the connected part of the surface that it belongs to.
    std::vector<std::uint32_t> _parts;
    // For each vertex, one vertex that stands for all at the same position; after FormClusters, the number of
    // its cluster.
    std::vector<std::uint32_t> _points;
    std::vector<Cluster> _clusters;
    // The new vertices by cluster, patch and side.
    std::map<std::tuple<std::uint32_t, std::uint32_t, int>, std::uint32_t> _vertices;
    std::vector<Vector3> _positions;
    std::vector<Vector3> _normals;
    std::vector<Vector2> _coordinates;
    std::vector<Color32> _colors;
    std::vector<BoneWeight> _weights;
};

}

Ref<Mesh> Thinned(const Mesh& mesh, float cellSize, ThinningKeeps keeps) {
    if (mesh.SubMeshCount() != 1)
        throw ArgumentError("Only a mesh of one part can be thinned.");
    const KeptResult kept("Thinned", mesh.Positions(), mesh.Normals(), mesh.Coordinates(), mesh.Colors(),
        mesh.BoneWeights(), mesh.SubMesh(0), cellSize, keeps);
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<Color32> colors;
    std::vector<BoneWeight> weights;
    Mesh::Indices indices;
    if (kept.Read(positions, normals, coordinates, colors, weights, indices))
        return MakeMesh(std::move(positions), std::move(normals), std::move(coordinates), std::move(colors),
            std::move(weights), std::move(indices), mesh);
    const Ref<Mesh> thin = Thinner(mesh, cellSize, keeps).Run();
    kept.Write(thin->Positions(), thin->Normals(), thin->Coordinates(), thin->Colors(), thin->BoneWeights(),
        thin->SubMesh(0));
    return thin;
}

}
