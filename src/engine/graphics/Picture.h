#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Layers.h"

#include <span>
#include <vector>

namespace Engine {

class BakedPoses;
class Camera;
class Light;
class Renderer;

// The part of space that a camera sees.
class Frustum {
public:
    // Of everything that the matrix brings into clip space.
    explicit Frustum(const Matrix4& toClipSpace);

    bool Overlaps(const Bounds& bounds) const;

private:
    std::array<Plane, 6> _planes;
};

// What one camera draws in one frame. Renderers put themselves into it.
class Picture {
public:
    struct MeshItem {
        const Renderer* Owner;
        const Engine::Mesh* Mesh;
        int SubMesh;
        const Engine::Material* Material;
        Matrix4 Placement;
        // Where the bones are in BoneMatrices, if the mesh has any.
        std::size_t FirstBone;
        std::size_t BoneCount;
        float Distance;
        // Turned inside out by a negative scale.
        bool IsMirrored;
        // Baked ones, if it has no bones here, with the pose that is seen, a former one, and the share of
        // that.
        const BakedPoses* Poses = nullptr;
        Vector3 Moment{0};

        // Whether its vertices follow bones.
        bool IsFigure() const { return BoneCount > 0 || Poses; }
    };

    struct ListItem {
        const Renderer* Owner;
        const DrawList* List;
        Matrix4 Placement;
        float Distance;
    };

    struct DecalItem {
        const Renderer* Owner;
        // From a box of size 1 around the origin to the one in the world.
        Matrix4 Placement;
    };

    // Empties it for what this camera sees now. Its lists keep their memory.
    void Begin(const Engine::Camera& camera);

    const Engine::Camera& Camera() const { return *_camera; }

    // The camera's own directions.
    const Vector3& Right() const { return _right; }

    const Vector3& Up() const { return _up; }

    const Vector3& Eye() const { return _eye; }

    void AddMesh(const Renderer& owner, const Mesh& mesh, int subMesh, const Material& material,
        const Matrix4& placement, std::span<const Matrix4> bones = {});

    void AddList(const Renderer& owner, const DrawList& list, const Matrix4& placement);

    // The renderers that the camera sees. One that is destroyed meanwhile keeps its memory until the frame
    // ends.
    std::vector<Renderer*> Seen;
    std::vector<MeshItem> Meshes;
    std::vector<ListItem> Lists;
    std::vector<DecalItem> Decals;
    std::vector<Matrix4> BoneMatrices;

private:
    const Engine::Camera* _camera = nullptr;
    Vector3 _eye;
    Vector3 _forward;
    Vector3 _right;
    Vector3 _up;
};

// The renderers, cameras and lights that are on: Part<VisibleWorld>(). What a camera compares with its view
// lies in one array, so that looking costs little for all that stands still or is out of sight.
class VisibleWorld {
public:
    // --- For the renderers ---

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void UpdateLayer(const Renderer& renderer);

    void MarkBoundsChanged(std::size_t entry) { _entries[entry].IsCurrent = false; }

    // --- Cameras and lights ---

    template <class T>
    void Add(T& thing) {
        ListOf<T>().push_back(&thing);
    }

    template <class T>
    void Remove(T& thing) {
        std::erase(ListOf<T>(), &thing);
    }

    template <class T>
    std::vector<T*>& ListOf() {
        return std::get<std::vector<T*>>(_lists);
    }

    // What renderers work out for one drawing serves all cameras and shadows of it.
    unsigned Drawing() const { return _drawing; }

    void BeginDrawing() { ++_drawing; }

    // Tells the objects that the camera sees that they are about to be drawn, and lets them add themselves.
    Picture Look(Camera& camera);

    // What throws shadows into a part of space, whether the camera sees it or not. It is not told.
    Picture LookForShadows(const Camera& camera, const Matrix4& toShadow);

    // Takes back a picture that is no longer needed: the next one gets the memory of its lists.
    void Keep(Picture picture) { _spare.push_back(std::move(picture)); }

private:
    struct Entry {
        // None for one that has gone.
        Renderer* Owner;
        Engine::Bounds Bounds;
        std::uint8_t Layer;
        bool HasLastingBounds;
        bool IsCurrent;
    };

    Picture Begin(const Camera& camera);
    // Calls visit(renderer, bounds, layer) for each renderer of the camera's layers in a part of space.
    template <class F>
    void VisitIn(const Frustum& frustum, const Camera& camera, const F& visit);

    std::vector<Entry> _entries;
    std::size_t _goneEntries = 0;
    unsigned _meshChanges = 0;
    std::tuple<std::vector<Camera*>, std::vector<Light*>> _lists;
    unsigned _drawing = 1;
    // More than one, since an OnWillRender callback may have another camera draw.
    std::vector<Picture> _spare;
};

}
