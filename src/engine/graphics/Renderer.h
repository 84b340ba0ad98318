#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"

namespace Engine {

// Something of the world that cameras draw. Overrides of OnEnabled and OnDisabled must call these versions as
// well.
class Renderer : public Component, private PlaceObserver {
public:
    // Its materials, which others may share: one for each sub-mesh.
    const std::vector<Ref<Engine::Material>>& SharedMaterials() const { return _materials; }

    void SetSharedMaterials(std::vector<Ref<Engine::Material>> materials) {
        _materials = std::move(materials);
    }

    // The first of them, or none.
    Ref<Engine::Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }

    void SetSharedMaterial(Ref<Engine::Material> material) { _materials = {std::move(material)}; }

    // A material that this renderer has for itself: at the first call a copy takes the shared one's place.
    Engine::Material& OwnMaterial(int index = 0);

    // Values that overrule those of the materials, for this renderer alone.
    const ShaderValues& PropertyBlock() const { return _block; }

    void SetPropertyBlock(ShaderValues block) { _block = std::move(block); }

    // Among transparent things, a higher number is drawn over a lower one; equal ones by distance.
    int SortOrder() const { return _sortOrder; }

    void SetSortOrder(int order) { _sortOrder = order; }

    // Only meshes can cast shadows.
    bool CastsShadows() const { return _castsShadows; }

    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }

    bool ReceivesShadows() const { return _receivesShadows; }

    void SetReceivesShadows(bool receivesShadows) { _receivesShadows = receivesShadows; }

    // A box in the world that holds everything it draws.
    virtual Engine::Bounds Bounds() const = 0;

    // The same for all cameras and shadows of a drawing.
    virtual Engine::Bounds DrawnBounds() { return Bounds(); }

    // Adds what it shows to what a camera draws.
    virtual void AddTo(Picture& picture) = 0;

    // Whether the last frame showed it or its shadow; also true of one that has just been switched on.
    bool WasSeen() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLayerChanged() override;

protected:
    // Whether the bounds stay as they are until the object moves or MarkBoundsChanged is called. Those of
    // other renderers are worked out whenever a camera looks.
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
    // Its place in VisibleWorld, while it is there.
    std::optional<std::size_t> _entry;
    int _sortOrder = 0;
    bool _castsShadows = true;
    bool _receivesShadows = true;
};

// Draws a mesh where its object is.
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

// Draws a mesh whose vertices follow bones, which are other objects. All cameras of a frame and their shadows
// show the bones where they are when the first one looks for them.
class SkinnedMeshRenderer final : public MeshRenderer {
public:
    const std::vector<Handle<Engine::Transform>>& Bones() const { return _bones; }

    void SetBones(std::vector<Handle<Engine::Transform>> bones);

    const Handle<Engine::Transform>& RootBone() const { return _rootBone; }

    void SetRootBone(Handle<Engine::Transform> bone) { _rootBone = std::move(bone); }

    // For each bone, the matrix that moves vertices from the rest pose to the present one.
    const std::vector<Matrix4>& Pose();

    // The same as the bones are at this very moment, for baking.
    std::vector<Matrix4> PoseNow() const;

    Engine::Bounds Bounds() const override;
    Engine::Bounds DrawnBounds() override;
    void AddTo(Picture& picture) override;

protected:
    bool HasLastingBounds() const override { return false; }

private:
    // Fills in the pose, and gives the box around the bones.
    Engine::Bounds WorkOut(std::vector<Matrix4>& pose) const;

    std::vector<Handle<Engine::Transform>> _bones;
    // For each bone, which one before it was its parent when they were set; else its own number.
    std::vector<std::size_t> _parents;
    Handle<Engine::Transform> _rootBone;
    // The last pose, and the number of the drawing that it was worked out for.
    std::vector<Matrix4> _pose;
    Engine::Bounds _bounds;
    unsigned _drawing = 0;
};

// Draws pictures and text at a place in the world, facing -z: the base of sprites, world text and canvases
// that stand in the world. A material of its own is used with its property block.
class DrawListRenderer : public Renderer {
public:
    DrawListRenderer() { SetCastsShadows(false); }

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

protected:
    // What is to be seen, in the object's units; asked for whenever a camera draws it.
    virtual const DrawList& List() = 0;

    // A box around it.
    virtual Engine::Bounds LocalBounds() const = 0;
};

// Draws a sprite with its pivot where its object is.
class SpriteRenderer final : public DrawListRenderer {
public:
    const Ref<Engine::Sprite>& Sprite() const { return _sprite; }

    void SetSprite(Ref<Engine::Sprite> sprite);

    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color);

    // Its size in the object's units: the sprite's own until it is set. A sprite with a border is stretched
    // between its edges.
    Vector2 Size() const;
    void SetSize(std::optional<Vector2> size);

    bool IsFlippedX() const { return _isFlippedX; }

    void SetFlippedX(bool isFlipped);

private:
    const DrawList& List() override;
    Engine::Bounds LocalBounds() const override;
    Rect Rectangle() const;

    Ref<Engine::Sprite> _sprite;
    Engine::Color _color = Engine::Color::White;
    std::optional<Vector2> _size;
    bool _isFlippedX = false;
    const Ref<DrawList> _list = Make<DrawList>();
    bool _isCurrent = false;
};

}
