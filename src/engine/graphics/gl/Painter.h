#pragma once

#include "engine/graphics/gl/Context.h"
#include "engine/graphics/gl/Lists.h"
#include "engine/graphics/gl/Meshes.h"
#include "engine/graphics/gl/Programs.h"
#include "engine/graphics/Picture.h"

namespace Engine::Gl {

// Draws what cameras see, and screens over it, on one target after another.
class Painter {
public:
    // Pixels along each side of the shadow map.
    static constexpr int ShadowSide = 2048;

    explicit Painter(std::unique_ptr<Context> context);

    Context& Window() const { return *_context; }

    // Of what is drawn on the screen. Pictures in textures always have them: few are drawn.
    void SetSmoothEdges(bool hasSmoothEdges) { _hasSmoothEdges = hasSmoothEdges; }

    // The target for a texture, or for the screen, which is as large as the device says.
    Target& TargetOf(const RenderTexture* texture);

    // Draws what the camera sees. The shadows are those of the sun.
    void Draw(const Picture& picture, const Picture* shadows, const Light* sun, const Matrix4& toShadow);

    // Draws a list over the target, in the given number of pixels for each of its units.
    void DrawOver(Target& target, const DrawList& list, float pixelsPerUnit);

    // Drops the copies of what has gone.
    void Forget();

    int DrawCalls = 0;
    std::size_t Triangles = 0;

private:
    // Meshes that are drawn at once.
    struct Batch {
        const Picture::MeshItem* First;
        std::size_t FirstInstance;
        // Only of those with baked poses.
        std::size_t FirstMoment;
        std::size_t Count;
    };

    // The rows of a mesh's world matrix.
    using Rows = std::array<Vector4, 3>;

    // What was last uploaded, so that unchanged data is not uploaded again.
    template <class T>
    struct Given {
        std::vector<T> Content;
        Buffer Copy;
    };

    struct Instances {
        Given<Rows> Placements;
        Given<Vector3> Moments;
        Given<Rows> Bones;
    };

    struct PerCamera {
        Handle<const Camera> Owner;
        Instances Seen;
        Instances Shadows;
    };

    // The driver's copy of baked poses.
    struct PosesCopy {
        Handle<const BakedPoses> Original;
        Buffer Rows;
        Texture Name;
    };

    void Count(std::size_t indexCount, std::size_t instanceCount = 1);
    void SetFrame(const Matrix4& toClip, const Vector3& eye, const Light* sun, const Matrix4& toShadow);
    void DrawShadows(const Picture& shadows, const Matrix4& toShadow, PerCamera& camera);
    void DrawSky(const Camera& camera);
    void HandOverBones(const Picture& picture, Given<Rows>& bones);
    // Those of the second list stay as they are, each drawn by itself.
    std::vector<Batch> HandOver(std::vector<const Picture::MeshItem*>& items,
        std::span<const Picture::MeshItem* const> alone, Instances& instances, bool isDepthOnly);
    template <class T>
    static void HandOver(Given<T>& given, std::vector<T> content);
    void Bind(const BakedPoses& poses);
    void DrawMeshes(
        std::span<const Batch> batches, const Instances& instances, bool hasShadows, bool isDepthOnly);
    void DrawDecals(const Picture& picture, Target& target);
    void DrawWorldList(const Picture::ListItem& item, const Camera& camera);
    void DrawBatches(
        const DrawList& list, const Matrix4& placement, float pixelsPerUnit, const Renderer* owner);
    // Binds the material's program and sets its uniforms. The substitute replaces a shader of another kind
    // than its own.
    const CompiledShader& Use(const Material& material, const Variant& variant, const Renderer* owner,
        const Shader* substitute = nullptr);
    static void SetBlending(Blending blending);

    std::unique_ptr<Context> _context;
    Textures _textures;
    Meshes _meshes;
    Lists _lists;
    Programs _programs;
    std::optional<Target> _screen;
    bool _hasSmoothEdges = true;
    Buffer _frame;
    Texture _bones;
    VertexArray _nothing;
    std::map<int, PerCamera> _cameras;
    std::map<int, PosesCopy> _poses;
    Texture _shadowMap;
    Framebuffer _shadowTarget;
    // The program that is in use.
    const CompiledShader* _used = nullptr;
    // For all shadows.
    Ref<Material> _plainSurface;
    Ref<Material> _plainSky;
    Ref<Material> _plainScreen;
    Ref<Material> _plainSpot;
};

}
