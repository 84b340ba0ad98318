#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"

namespace Engine {

// Base of the components that cameras draw in the world. Overrides of OnEnabled and OnDisabled must call the
// versions of this class.
class Renderer : public Component, private PlaceObserver {
public:
    // The materials, one for each sub-mesh. Other renderers may share them.
    const std::vector<Ref<Engine::Material>>& SharedMaterials() const { return _materials; }

    void SetSharedMaterials(std::vector<Ref<Engine::Material>> materials) {
        _materials = std::move(materials);
    }

    // The first material, or none.
    Ref<Engine::Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }

    void SetSharedMaterial(Ref<Engine::Material> material) { _materials = {std::move(material)}; }

    // A material for this renderer alone: the first call replaces the shared material by a copy.
    Engine::Material& OwnMaterial(int index = 0);

    // Values that override those of the materials, for this renderer alone.
    const ShaderValues& PropertyBlock() const { return _block; }

    void SetPropertyBlock(ShaderValues block) { _block = std::move(block); }

    // Transparent objects with a higher order are drawn over those with a lower one; of equal ones, the
    // nearer one is.
    int SortOrder() const { return _sortOrder; }

    void SetSortOrder(int order) { _sortOrder = order; }

    // Only meshes can cast shadows.
    bool CastsShadows() const { return _castsShadows; }

    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }

    // A box in the world that contains everything that the renderer draws.
    virtual Engine::Bounds Bounds() const = 0;

    // The bounds that all cameras and shadows of one drawing use.
    virtual Engine::Bounds DrawnBounds() { return Bounds(); }

    // Adds what the renderer shows to the picture of a camera.
    virtual void AddTo(Picture& picture) = 0;

    // Whether the last frame showed the object or its shadow. This is also true right after the renderer was
    // enabled.
    bool WasSeen() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLayerChanged() override;

protected:
    // Whether the bounds only change when the object moves or MarkBoundsChanged is called. The bounds of
    // other renderers are computed anew for each camera.
    virtual bool HasLastingBounds() const { return false; }

    void MarkBoundsChanged();

    std::vector<Ref<Engine::Material>> _materials;

private:
    friend class VisibleWorld;

    void OnPlaceChanged() final { MarkBoundsChanged(); }

    void MarkSeen();

    std::vector<Ref<Engine::Material>> _owned;
    ShaderValues _block;
    long _lastSeen = 0;
    // The index of the entry in VisibleWorld, while the renderer is enabled.
    std::optional<std::size_t> _entry;
    int _sortOrder = 0;
    bool _castsShadows = true;
};

// Draws a mesh at its object's place.
class MeshRenderer : public Renderer {
public:
    const Ref<Engine::Mesh>& Mesh() const { return _mesh; }

    void SetMesh(Ref<Engine::Mesh> mesh) {
        _mesh = std::move(mesh);
        MarkBoundsChanged();
    }

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

protected:
    bool HasLastingBounds() const override { return true; }

    void AddSubMeshes(Picture& picture, std::span<const Matrix4> bones);

private:
    Ref<Engine::Mesh> _mesh;
};

// Draws a mesh whose vertices follow bones, which are other objects. All cameras and shadows of a frame use
// the pose that the bones have when the first camera draws.
class SkinnedMeshRenderer final : public MeshRenderer {
public:
    const std::vector<Handle<Engine::Transform>>& Bones() const { return _bones; }

    void SetBones(std::vector<Handle<Engine::Transform>> bones);

    const Handle<Engine::Transform>& RootBone() const { return _rootBone; }

    void SetRootBone(Handle<Engine::Transform> bone) { _rootBone = std::move(bone); }

    // For each bone, the matrix that moves vertices from the rest pose to the present one.
    const std::vector<Matrix4>& Pose();

    // The pose that the bones have at this very moment, for baking.
    std::vector<Matrix4> PoseNow() const;

    Engine::Bounds Bounds() const override;
    Engine::Bounds DrawnBounds() override;
    void AddTo(Picture& picture) override;

protected:
    bool HasLastingBounds() const override { return false; }

private:
    // Computes the pose, and returns a box around the mesh in the world.
    Engine::Bounds ComputePose(std::vector<Matrix4>& pose) const;

    std::vector<Handle<Engine::Transform>> _bones;
    // For each bone, the index of its parent if that is an earlier bone, or else the bone's own index.
    std::vector<std::size_t> _parents;
    Handle<Engine::Transform> _rootBone;
    // The pose that was computed last.
    std::vector<Matrix4> _pose;
    // The box around the mesh in that pose.
    Engine::Bounds _bounds;
    // The number of the drawing for which _pose and _bounds were computed.
    unsigned _drawing = 0;
};

// Draws a draw list in the world, facing -z: the base of sprites, world text and canvases in the world. Its
// first material, if there is any, replaces the default one.
class DrawListRenderer : public Renderer {
public:
    DrawListRenderer() { SetCastsShadows(false); }

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

protected:
    // The content, in the object's units. This is called whenever a camera draws the object.
    virtual const DrawList& List() = 0;

    // A box around the content, in the object's units.
    virtual Engine::Bounds LocalBounds() const = 0;
};

// Draws a sprite with its pivot at the object's position.
class SpriteRenderer final : public DrawListRenderer {
public:
    const Ref<Engine::Sprite>& Sprite() const { return _sprite; }

    void SetSprite(Ref<Engine::Sprite> sprite);

    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color);

    // The size in the object's units; the sprite's own size until it is set. Stretching a sprite leaves its
    // borders as they are.
    Vector2 Size() const;
    void SetSize(std::optional<Vector2> size);

private:
    const DrawList& List() override;
    Engine::Bounds LocalBounds() const override;
    Rect Rectangle() const;

    Ref<Engine::Sprite> _sprite;
    Engine::Color _color = Engine::Color::White;
    std::optional<Vector2> _size;
    const Ref<DrawList> _list = Make<DrawList>();
    bool _isCurrent = false;
};

}
