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

private:
    // Meshes that are drawn at once.
    struct Batch {
        const Picture::MeshItem* First;
        std::size_t FirstInstance;
        std::size_t Count;
    };

    // The rows of the way from a mesh to the world.
    using Instance = std::array<Vector4, 3>;

    // What was last handed over, so that it is not handed over again.
    struct Instances {
        std::vector<Instance> Content;
        Buffer Copy;
    };

    struct PerCamera {
        Handle<const Camera> Owner;
        Instances Seen;
        Instances SeenBones;
        Instances Shadows;
        Instances ShadowBones;
    };

    void SetFrame(const Matrix4& toClip, const Vector3& eye, const Light* sun, const Matrix4& toShadow);
    void DrawShadows(const Picture& shadows, const Matrix4& toShadow, PerCamera& camera);
    void DrawSky(const Camera& camera);
    void HandOverBones(const Picture& picture, Instances& bones);
    std::vector<Batch> Arrange(
        std::vector<const Picture::MeshItem*>& items, std::vector<Instance>& instances);
    static void HandOver(Instances& instances, std::vector<Instance> content);
    void DrawMeshes(
        std::span<const Batch> batches, const Instances& instances, bool hasShadows, bool isDepthOnly);
    void DrawDecals(const Picture& picture, Target& target);
    void DrawWorldList(const Picture::ListItem& item, const Camera& camera);
    void DrawBatches(
        const DrawList& list, const Matrix4& placement, float pixelsPerUnit, const Renderer* owner);
    // Gets a material ready. The substitute is for shaders of another kind than its own.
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
    Texture _shadowMap;
    Framebuffer _shadowTarget;
    Ref<Material> _plainSky;
    Ref<Material> _plainScreen;
    Ref<Material> _plainSpot;
};

}
