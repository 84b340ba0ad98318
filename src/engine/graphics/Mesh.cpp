/*
 * Stores the vertices and triangles of a mesh, merges pieces of several meshes into one, and works
 * out the box around the positions when it is asked for. Setters that alter vertices or triangles
 * end in MarkChanged, which drops the kept box and raises the version. A counter shared by all
 * meshes also rises if a box had been read, so that one comparison can tell whether earlier boxes
 * may be out of date.
 */
#include "engine/graphics/Mesh.h"

#include "engine/core/Error.h"

namespace Engine {

namespace {

// Meshes also change on other threads.
std::atomic<unsigned> boundsVersion = 0;

// Appends the values of a piece to those of the whole. If only one of the two has values, `filling` stands
// for the missing ones.
template <class T>
void Append(std::vector<T>& to, const std::vector<T>& from, std::size_t countBefore, std::size_t count,
    const T& filling) {
    if (from.empty() && to.empty())
        return;
    // With 4 vertices before and a piece of 3, normals only in the whole give 4 old ones and 3
    // fillings; normals only in the piece give 4 fillings and 3 new ones. Either way the list
    // stays in step with the positions.
    to.resize(countBefore, filling);
    to.insert(to.end(), from.begin(), from.end());
    to.resize(countBefore + count, filling);
}

}

Mesh::Mesh(std::vector<Vector3> positions, std::vector<Vector3> normals, std::vector<Vector2> coordinates,
    Indices indices)
    : _positions(std::move(positions))
    , _normals(std::move(normals))
    , _coordinates(std::move(coordinates))
    , _subMeshes{std::move(indices)} {}

void Mesh::SetPositions(std::vector<Vector3> positions) {
    _positions = std::move(positions);
    MarkChanged();
}

void Mesh::SetNormals(std::vector<Vector3> normals) {
    _normals = std::move(normals);
    MarkChanged();
}

void Mesh::SetCoordinates(std::vector<Vector2> coordinates) {
    _coordinates = std::move(coordinates);
    MarkChanged();
}

void Mesh::SetColors(std::vector<Color32> colors) {
    _colors = std::move(colors);
    MarkChanged();
}

void Mesh::SetBoneWeights(std::vector<BoneWeight> weights) {
    _boneWeights = std::move(weights);
    MarkChanged();
}

void Mesh::SetBindPoses(std::vector<Matrix4> bindPoses) {
    _bindPoses = std::move(bindPoses);
}

const Mesh::Indices& Mesh::SubMesh(int index) const {
    if (index < 0 || index >= SubMeshCount())
        throw ArgumentOutOfRangeError("index");
    return _subMeshes[static_cast<std::size_t>(index)];
}

void Mesh::SetSubMesh(int index, Indices indices) {
    // An index equal to the count is allowed and adds a sub-mesh; a higher one would leave a gap
    // and throws.
    if (index < 0 || index > SubMeshCount())
        throw ArgumentOutOfRangeError("index");
    if (index == SubMeshCount())
        _subMeshes.emplace_back();
    _subMeshes[static_cast<std::size_t>(index)] = std::move(indices);
    MarkChanged();
}

void Mesh::Combine(const std::vector<Piece>& pieces) {
    // Everything is gathered in a separate mesh, so this mesh can be among the sources, and stays
    // unchanged if an index throws.
    Mesh whole;
    Indices indices;
    std::size_t boneCount = 0;
    for (const Piece& piece : pieces) {
        const Mesh& source = *piece.Source;
        // A piece takes only the vertices that its sub-mesh uses.
        std::vector<std::uint32_t> places(source._positions.size(), ~0u);
        const std::size_t first = whole._positions.size();
        Mesh taken;
        const auto take = [](auto& to, const auto& from, std::uint32_t vertex) {
            if (vertex < from.size())
                to.push_back(from[vertex]);
        };
        for (const std::uint32_t vertex : source.SubMesh(piece.SubMesh)) {
            // The vertex's index in the whole, or ~0u while it has not been taken. If 4 vertices
            // came before, the indices 7, 9, 7 become 4, 5, 4, and vertex 7 is copied once.
            std::uint32_t& place = places.at(vertex);
            if (place == ~0u) {
                place = static_cast<std::uint32_t>(first + taken._positions.size());
                taken._positions.push_back(TransformPoint(piece.Placement, source._positions[vertex]));
                take(taken._normals, source._normals, vertex);
                take(taken._coordinates, source._coordinates, vertex);
                take(taken._colors, source._colors, vertex);
                take(taken._boneWeights, source._boneWeights, vertex);
            }
            indices.push_back(place);
        }
        // The inverse transpose keeps normals at right angles to the surface under uneven scaling,
        // where the placement itself would tilt them. It also changes their length, hence the
        // normalizing.
        const glm::mat3 turn = glm::inverse(glm::transpose(glm::mat3(piece.Placement)));
        for (Vector3& normal : taken._normals)
            normal = Normalized(turn * normal);
        for (BoneWeight& weight : taken._boneWeights) {
            // Bone numbers move past the bones of earlier pieces: after a piece with 3 bind poses,
            // bone 1 becomes bone 4.
            for (std::uint16_t& bone : weight.Bones)
                bone = static_cast<std::uint16_t>(bone + boneCount);
        }
        const std::size_t count = taken._positions.size();
        Append(whole._positions, taken._positions, first, count, Vector3());
        Append(whole._normals, taken._normals, first, count, Axis::Up);
        Append(whole._coordinates, taken._coordinates, first, count, Vector2());
        Append(whole._colors, taken._colors, first, count, Color32(255, 255, 255));
        Append(whole._boneWeights, taken._boneWeights, first, count, BoneWeight());
        whole._bindPoses.insert(whole._bindPoses.end(), source._bindPoses.begin(), source._bindPoses.end());
        boneCount += source._bindPoses.size();
    }
    _positions = std::move(whole._positions);
    _normals = std::move(whole._normals);
    _coordinates = std::move(whole._coordinates);
    _colors = std::move(whole._colors);
    _boneWeights = std::move(whole._boneWeights);
    _bindPoses = std::move(whole._bindPoses);
    _subMeshes = {std::move(indices)};
    MarkChanged();
}

const Bounds& Mesh::Bounds() const {
    if (!_bounds) {
        _bounds.emplace();
        // Starts at a real vertex, so that the box does not take in the default centre as well.
        if (!_positions.empty())
            _bounds->Center = _positions.front();
        for (const Vector3& position : _positions)
            _bounds->Include(position);
    }
    return *_bounds;
}

unsigned Mesh::BoundsVersion() {
    return boundsVersion;
}

void Mesh::MarkChanged() {
    // A box that nobody has read since the last change cannot be out of date elsewhere, so the
    // shared counter stays.
    if (_bounds)
        ++boundsVersion;
    _bounds.reset();
    ++_version;
}

}
