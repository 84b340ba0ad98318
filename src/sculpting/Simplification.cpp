/*
 * Thins out a mesh by merging vertices into neighbours as long as the error stays within a
 * tolerance. Simplified runs a Simplifier if no kept result can be read. The constructor gives
 * each vertex its triangles and the quadric of their planes, and fixes the ends of open edges. Run
 * then queues the best collapse of each vertex and works through them, cheapest first. Since a
 * collapse changes its surroundings, version counters mark queued entries as outdated, and the
 * neighbours are queued again.
 */
#include "sculpting/Simplification.h"

#include "engine/device/KeptResult.h"

#include <queue>

namespace Sculpting {

using namespace Engine;

namespace {

// A quadric error metric: the weighted sum of the squared distances from a vertex's planes.
class ErrorQuadric {
public:
    // The plane is where Dot(normal, point) + distance is 0, and the normal must have unit length.
    // The product of the plane with itself is symmetric, so ten of sixteen values are kept, row by
    // row: xx, xy, xz, xd, yy, yz, yd, zz, zd, dd.
    void Add(const Vector3& normal, float distance, float weight) {
        const std::array<double, 4> plane{normal.x, normal.y, normal.z, distance};
        std::size_t place = 0;
        for (std::size_t row = 0; row < 4; ++row) {
            for (std::size_t column = row; column < 4; ++column)
                _sums[place++] += plane[row] * plane[column] * static_cast<double>(weight);
        }
        _weight += static_cast<double>(weight);
    }

    void Add(const ErrorQuadric& other) {
        for (std::size_t i = 0; i < _sums.size(); ++i)
            _sums[i] += other._sums[i];
        _weight += other._weight;
    }

    // The root mean square distance of a point from the planes.
    float At(const Vector3& point) const {
        const double x = static_cast<double>(point.x);
        const double y = static_cast<double>(point.y);
        const double z = static_cast<double>(point.z);
        // Values off the diagonal are kept once but occur twice in the product, hence the factor
        // 2.
        const double sum = _sums[0] * x * x + _sums[4] * y * y + _sums[7] * z * z + _sums[9] +
                           2 * (_sums[1] * x * y + _sums[2] * x * z + _sums[3] * x + _sums[5] * y * z +
                                   _sums[6] * y + _sums[8] * z);
        // Rounding can make the sum slightly negative, which would turn the root into NaN. The
        // lower limit of the weight gives 0 instead of 0 / 0 for a vertex without planes.
        return static_cast<float>(std::sqrt(std::max(sum / std::max(_weight, 1e-12), 0.0)));
    }

private:
    std::array<double, 10> _sums{};
    double _weight = 0;
};

using Triangle = std::array<std::uint32_t, 3>;

// Simplifies a mesh by half-edge collapses: vertices are merged into neighbours, those with the smallest
// error first.
class Simplifier {
public:
    Simplifier(const SculptedMesh& mesh, float tolerance, float longestEdge)
        : _mesh(mesh)
        , _tolerance(tolerance)
        , _longestEdge(longestEdge)
        , _errors(mesh.Vertices.size())
        , _trianglesAt(mesh.Vertices.size())
        , _versions(mesh.Vertices.size())
        , _isFixed(mesh.Vertices.size()) {
        for (std::size_t i = 0; i < mesh.Indices.size(); i += 3) {
            const Triangle triangle{mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]};
            const Vector3 areaNormal = AreaNormalOf(triangle);
            const float area = Length(areaNormal);
            for (const std::uint32_t vertex : triangle) {
                _trianglesAt[vertex].push_back(static_cast<std::uint32_t>(_triangles.size()));
                // Larger triangles weigh more. One without area has no plane, and its normal would
                // be divided by zero.
                if (area > 0)
                    _errors[vertex].Add(
                        areaNormal / area, -Dot(areaNormal / area, PlaceOf(triangle[0])), area);
            }
            _triangles.push_back(triangle);
        }
        FixOpenEdges();
    }

    SculptedMesh Run() {
        for (std::uint32_t vertex = 0; vertex < _mesh.Vertices.size(); ++vertex)
            QueueCollapse(vertex);
        while (!_collapses.empty()) {
            const Collapse collapse = _collapses.top();
            _collapses.pop();
            // Outdated entries stay in the queue until they come up and are dropped here, since a
            // priority queue can't remove entries from its middle.
            if (collapse.Version == _versions[collapse.From] && collapse.ToVersion == _versions[collapse.To])
                CollapseVertex(collapse.From, collapse.To);
        }
        return RemainingMesh();
    }

private:
    struct Collapse {
        float Cost;
        std::uint32_t From;
        std::uint32_t To;
        unsigned Version;
        unsigned ToVersion;

        // Reversed, because std::priority_queue hands out the greatest entry first and the
        // cheapest one is wanted.
        bool operator<(const Collapse& other) const { return Cost > other.Cost; }
    };

    const Vector3& PlaceOf(std::uint32_t vertex) const { return _mesh.Vertices[vertex].Position; }

    Vector3 AreaNormalOf(const Triangle& triangle) const {
        return Cross(
            PlaceOf(triangle[1]) - PlaceOf(triangle[0]), PlaceOf(triangle[2]) - PlaceOf(triangle[0]));
    }

    void FixOpenEdges() {
        std::map<std::pair<std::uint32_t, std::uint32_t>, int> uses;
        for (const Triangle& triangle : _triangles) {
            for (std::size_t i = 0; i < 3; ++i)
                ++uses[std::minmax(triangle[i], triangle[(i + 1) % 3])];
        }
        for (const auto& [edge, count] : uses) {
            // Inside a closed surface, two triangles use each edge. Moving the end of an open edge
            // would change the outline or, along a seam with doubled vertices, open a gap. Fixed
            // vertices can still take in others.
            if (count != 2)
                _isFixed[edge.first] = _isFixed[edge.second] = true;
        }
    }

    std::vector<std::uint32_t> NeighboursOf(std::uint32_t vertex) const {
        std::vector<std::uint32_t> neighbours;
        for (const std::uint32_t triangle : _trianglesAt[vertex]) {
            for (const std::uint32_t corner : _triangles[triangle]) {
                if (corner != vertex && std::ranges::find(neighbours, corner) == neighbours.end())
                    neighbours.push_back(corner);
            }
        }
        return neighbours;
    }

    void QueueCollapse(std::uint32_t vertex) {
        if (_isFixed[vertex])
            return;
        std::optional<Collapse> best;
        const std::vector<std::uint32_t> neighbours = NeighboursOf(vertex);
        for (const std::uint32_t other : neighbours) {
            const float error = _errors[vertex].At(PlaceOf(other));
            // Among collapses of equal error, shorter edges go first.
            const float cost = error + 0.01f * Distance(PlaceOf(vertex), PlaceOf(other));
            if (error <= _tolerance && (!best || cost < best->Cost) && CanCollapse(vertex, other, neighbours))
                best = Collapse{cost, vertex, other, _versions[vertex], _versions[other]};
        }
        if (best)
            _collapses.push(*best);
    }

    bool CanCollapse(
        std::uint32_t from, std::uint32_t to, const std::vector<std::uint32_t>& neighbours) const {
        int shared = 0;
        for (const std::uint32_t other : NeighboursOf(to))
            shared += std::ranges::find(neighbours, other) != neighbours.end();
        // The two triangles at the edge have one further corner each, and these must be the two
        // shared neighbours. With more of them, the collapse would press separate parts of the
        // surface together.
        if (shared != 2)
            return false;
        for (const std::uint32_t index : _trianglesAt[from]) {
            Triangle triangle = _triangles[index];
            if (std::ranges::find(triangle, to) != triangle.end())
                continue;
            const Vector3 before = AreaNormalOf(triangle);
            std::ranges::replace(triangle, from, to);
            const Vector3 after = AreaNormalOf(triangle);
            // Rejects a triangle whose normal would turn by more than about 53 degrees, where the
            // cosine is 0.6, or that would shrink to almost nothing.
            if (Dot(before, after) < 0.6f * Length(before) * Length(after) || Length(after) < 1e-7f)
                return false;
            for (const std::uint32_t corner : triangle) {
                if (Distance(PlaceOf(corner), PlaceOf(to)) > _longestEdge)
                    return false;
            }
        }
        return true;
    }

    void CollapseVertex(std::uint32_t from, std::uint32_t to) {
        // Must be read before the triangles change, since `from` has none left afterwards.
        const std::vector<std::uint32_t> neighbours = NeighboursOf(from);
        for (const std::uint32_t index : _trianglesAt[from]) {
            Triangle& triangle = _triangles[index];
            if (std::ranges::find(triangle, to) != triangle.end()) {
                for (const std::uint32_t corner : triangle) {
                    // The list of `from` is being iterated, so it is left alone here and cleared
                    // after the loop.
                    if (corner != from)
                        std::erase(_trianglesAt[corner], index);
                }
                // Three equal corners mark a removed triangle, which RemainingMesh skips. Its slot
                // stays, so that the indices in `_trianglesAt` remain valid.
                triangle = {};
            } else {
                std::ranges::replace(triangle, from, to);
                _trianglesAt[to].push_back(index);
            }
        }
        _trianglesAt[from].clear();
        // The remaining vertex takes over the planes of the merged one, so later errors are still
        // measured against the planes of the input mesh and not against the simplified surface.
        _errors[to].Add(_errors[from]);
        ++_versions[from];
        for (const std::uint32_t neighbour : neighbours)
            ++_versions[neighbour];
        for (const std::uint32_t neighbour : neighbours)
            QueueCollapse(neighbour);
    }

    SculptedMesh RemainingMesh() const {
        SculptedMesh rest;
        std::vector<std::uint32_t> places(_mesh.Vertices.size(), ~0u);
        for (const Triangle& triangle : _triangles) {
            if (triangle == Triangle{})
                continue;
            for (const std::uint32_t vertex : triangle) {
                // Vertices are numbered at their first use, which leaves out the merged ones. The
                // others are copied unchanged, as a collapse moves triangles to an existing vertex
                // and computes no new one.
                if (places[vertex] == ~0u) {
                    places[vertex] = static_cast<std::uint32_t>(rest.Vertices.size());
                    rest.Vertices.push_back(_mesh.Vertices[vertex]);
                }
                rest.Indices.push_back(places[vertex]);
            }
        }
        return rest;
    }

    const SculptedMesh& _mesh;
    const float _tolerance;
    const float _longestEdge;
    std::vector<Triangle> _triangles;
    std::vector<ErrorQuadric> _errors;
    std::vector<std::vector<std::uint32_t>> _trianglesAt;
    std::vector<unsigned> _versions;
    std::vector<char> _isFixed;
    std::priority_queue<Collapse> _collapses;
};

}

SculptedMesh Simplified(const SculptedMesh& mesh, float tolerance, float longestEdge) {
    SculptedMesh simple;
    // Takes the mesh's vertices and indices and both limits, which are all the inputs that the
    // simplification has.
    const KeptResult kept("Simplified", mesh.Vertices, mesh.Indices, tolerance, longestEdge);
    if (!kept.Read(simple.Vertices, simple.Indices)) {
        simple = Simplifier(mesh, tolerance, longestEdge).Run();
        kept.Write(simple.Vertices, simple.Indices);
    }
    return simple;
}

}
