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
    // The part of space that the matrix maps into clip space.
    explicit Frustum(const Matrix4& toClipSpace);

    bool Overlaps(const Bounds& bounds) const;

private:
    std::array<Plane, 6> _planes;
};

// Collects what one camera draws in one frame. Renderers add their meshes, draw lists and decals to it.
class Picture {
public:
    struct MeshItem {
        const Renderer* Owner;
        const Engine::Mesh* Mesh;
        int SubMesh;
        const Engine::Material* Material;
        Matrix4 Placement;
        // The mesh's range in BoneMatrices, which is empty for a mesh without bones.
        std::size_t FirstBone;
        std::size_t BoneCount;
        float Distance;
        // Whether a negative scale turns the mesh inside out.
        bool IsMirrored;
        // The baked poses that the mesh shows, if any.
        const BakedPoses* Poses = nullptr;
        // For baked poses: x is the present pose, y the previous one, and z the share of the previous one.
        Vector3 Moment{0};
        // The part of its pixels in which the mesh is drawn, from 0 to 1, while it fades.
        float Rest = 1;

        // Whether bones move the vertices.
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
        // The matrix from a box of size 1 around the origin to the decal's box in the world.
        Matrix4 Placement;
    };

    // Starts anew, for what this camera sees now. The lists keep their memory.
    void Begin(const Engine::Camera& camera);

    const Engine::Camera& Camera() const { return *_camera; }

    // The camera's direction to the right, in the world.
    const Vector3& Right() const { return _right; }

    // The camera's upward direction, in the world.
    const Vector3& Up() const { return _up; }

    // The camera's position in the world.
    const Vector3& Eye() const { return _eye; }

    void AddMesh(const Renderer& owner, const Mesh& mesh, int subMesh, const Material& material,
        const Matrix4& placement, std::span<const Matrix4> bones = {});

    void AddList(const Renderer& owner, const DrawList& list, const Matrix4& placement);

    // The visible renderers. One that is destroyed meanwhile keeps its memory until the frame ends.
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

// The enabled renderers, cameras and lights: Part<VisibleWorld>(). The bounds of all renderers lie in one
// array, so that finding the visible ones costs little for objects that stand still or are out of view.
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

    // The number of the current drawing. What renderers compute for one drawing serves all of its cameras and
    // shadows.
    unsigned Drawing() const { return _drawing; }

    void BeginDrawing() { ++_drawing; }

    // Collects what the camera sees. Visible objects get OnWillRender before that.
    Picture Collect(Camera& camera);

    // Collects what casts shadows into a part of space, whether the camera sees it or not. These objects get
    // no OnWillRender.
    Picture CollectShadowCasters(const Camera& camera, const Matrix4& toShadow);

    // Takes back a picture that is no longer needed: later ones reuse the memory of its lists.
    void Recycle(Picture picture) { _spare.push_back(std::move(picture)); }

private:
    struct Entry {
        // Null once the renderer has been removed.
        Renderer* Owner;
        Engine::Bounds Bounds;
        std::uint8_t Layer;
        bool HasLastingBounds;
        bool IsCurrent;
    };

    Picture Begin(const Camera& camera);
    // Calls visit(renderer, bounds, layer) for each renderer in the frustum whose layer the camera draws.
    template <class F>
    void VisitIn(const Frustum& frustum, const Camera& camera, const F& visit);

    std::vector<Entry> _entries;
    std::size_t _goneEntries = 0;
    unsigned _meshBoundsVersion = 0;
    std::tuple<std::vector<Camera*>, std::vector<Light*>> _lists;
    unsigned _drawing = 1;
    // Pictures to reuse. There may be several, since an OnWillRender callback may make another camera draw.
    std::vector<Picture> _spare;
};

}
