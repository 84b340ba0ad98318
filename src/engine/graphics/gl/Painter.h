#pragma once

#include "engine/graphics/gl/Context.h"
#include "engine/graphics/gl/Lists.h"
#include "engine/graphics/gl/Meshes.h"
#include "engine/graphics/gl/Programs.h"
#include "engine/graphics/Picture.h"

namespace Engine {
class ClearView;
}

namespace Engine::Gl {

// Draws the pictures of cameras and the draw lists over them, each into its target.
class Painter {
public:
    // The width and height of the shadow map, in pixels.
    static constexpr int ShadowSide = 2048;

    explicit Painter(std::unique_ptr<Gl::Context> context);

    Gl::Context& Context() const { return *_context; }

    // Whether the screen is antialiased. Textures always are, since few are drawn into.
    void SetSmoothEdges(bool hasSmoothEdges) { _hasSmoothEdges = hasSmoothEdges; }

    // The target of a texture, or for null that of the screen, which has the size that DeviceInfo reports.
    Target& TargetOf(const RenderTexture* texture);

    // Draws the picture of a camera. `shadows` has the objects that cast shadows in the light of the sun, or
    // is null.
    void Draw(const Picture& picture, const Picture* shadows, const Light* sun, const Matrix4& toShadow);

    // Draws a list over the content of the target, with this many pixels per unit of the list.
    void DrawOver(Target& target, const DrawList& list, float pixelsPerUnit);

    // Deletes the copies of objects that no longer exist.
    void RemoveStaleCopies();

    int DrawCalls = 0;
    std::size_t Triangles = 0;

private:
    // Meshes that one call draws.
    struct Batch {
        const Picture::MeshItem* First;
        std::size_t FirstInstance;
        // The index of the first moment, for meshes with baked poses.
        std::size_t FirstMoment;
        std::size_t Count;
    };

    // What DrawMeshes draws: the meshes themselves, only their parts that scenery hides, or only their
    // depths.
    enum class Pass { Colors, Hidden, Depths };

    // The first three rows of a matrix, which are all that a placement needs.
    using Rows = std::array<Vector4, 3>;

    // Data in graphics memory, with the content that was last uploaded, so that unchanged data is not
    // uploaded again.
    template <class T>
    struct Uploaded {
        std::vector<T> Content;
        Buffer Copy;
    };

    struct Instances {
        Uploaded<Rows> Placements;
        Uploaded<Vector3> Moments;
        Uploaded<Rows> Bones;
    };

    struct PerCamera {
        Handle<const Camera> Owner;
        Instances Seen;
        Instances Shadows;
    };

    // The copy of baked poses in graphics memory.
    struct PosesCopy {
        Handle<const BakedPoses> Original;
        Buffer Rows;
        Texture Name;
    };

    void CountDrawCall(std::size_t indexCount, std::size_t instanceCount = 1);
    // The camera is null for what isn't drawn by one.
    void SetFrame(const Matrix4& toClip, const Vector3& eye, const Light* sun, const Matrix4& toShadow,
        const Camera* camera = nullptr);
    void DrawShadows(const Picture& shadows, const Matrix4& toShadow, PerCamera& camera);
    void DrawSky(const Camera& camera);
    // Covers all that is beside the rooms with their wall; see ClearView.
    void DrawWall(const ClearView& view, const Camera& camera);
    // Draws the material of a sky in the whole view, at the greatest depth.
    void FillView(const Camera& camera, const Material& sky);
    void UploadBones(const Picture& picture, Uploaded<Rows>& bones);
    // Sorts the items into batches and uploads their placements and moments. The items of `alone` keep their
    // order, and each has a batch of its own.
    std::vector<Batch> MakeBatches(std::vector<const Picture::MeshItem*>& items,
        std::span<const Picture::MeshItem* const> alone, Instances& instances, bool isDepthOnly);
    template <class T>
    static void UploadIfChanged(Uploaded<T>& uploaded, std::vector<T> content);
    void Bind(const BakedPoses& poses);
    // Makes shaders read the placements of instances from the bound buffer, from this one on.
    static void SetPlacements(std::size_t first);
    // Whether the item is a part of the player's body, which shines through what hides it; see ClearView.
    bool ShinesThrough(const Picture::MeshItem& item) const;
    void DrawMeshes(std::span<const Batch> batches, const Instances& instances, bool hasShadows,
        Pass pass = Pass::Colors);
    // This and DrawHidden need the depths of the scenery in their texture unit.
    void DrawDecals(const Picture& picture);
    // Draws the parts of the player's body that scenery hides, as if they shone through it.
    void DrawHidden(std::span<const Batch> body, const Instances& instances, bool hasShadows);
    // Draws the transparent meshes, each of which is a batch, and the lists from the back to the front.
    void DrawTransparent(
        const Picture& picture, std::span<const Batch> meshes, const Instances& instances, bool hasShadows);
    void DrawWorldList(const Picture::ListItem& item, const Camera& camera);
    void DrawBatches(
        const DrawList& list, const Matrix4& placement, float pixelsPerUnit, const Renderer* owner);
    // Binds the material's program and sets its uniforms. The substitute is used in place of a shader of
    // another kind.
    const CompiledShader& UseMaterial(const Material& material, const Variant& variant, const Renderer* owner,
        const Shader* substitute = nullptr);
    static void SetBlending(Blending blending);

    std::unique_ptr<Gl::Context> _context;
    Textures _textures;
    Meshes _meshes;
    Lists _lists;
    Programs _programs;
    std::optional<Target> _screen;
    bool _hasSmoothEdges = true;
    Buffer _frame;
    Texture _bones;
    VertexArray _noVertices;
    std::map<int, PerCamera> _cameras;
    std::map<int, PosesCopy> _poses;
    Texture _shadowMap;
    Framebuffer _shadowTarget;
    // Whether the present frame leaves out scenery; see ClearView.
    bool _leavesOutScenery = false;
    // The layers that shine through what hides them in the present frame.
    LayerMask _shining{};
    // The program that is bound.
    const CompiledShader* _boundShader = nullptr;
    // The default materials. The first one also serves for all shadows.
    Ref<Material> _plainSurface;
    Ref<Material> _plainSky;
    Ref<Material> _plainScreen;
    Ref<Material> _plainSpot;
    Ref<Material> _wall;
    Buffer _roomPlacements;
};

}
