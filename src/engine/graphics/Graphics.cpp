#include "engine/graphics/Graphics.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/gl/Painter.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Picture.h"

#include <glm/ext/matrix_clip_space.hpp>

namespace Engine {

namespace {

// The distance from the camera up to which there are shadows.
constexpr float ShadowRange = 45;
// How far an object can be from the middle of that range, along the sunlight, and still cast a shadow.
constexpr float ShadowReach = 200;

// The matrix from the world to the shadow map, where x, y and depth go from 0 to 1. The map covers the ground
// in front of the camera and moves in whole pixels, so that the edges of shadows do not crawl.
Matrix4 ToShadow(const Camera& camera, const Light& sun) {
    const float range = std::min(ShadowRange, camera.FarClip());
    const Vector3 center = camera.Transform().Position() + camera.Transform().Forward() * (range * 0.5f);
    const Quaternion toSun = Inverse(sun.Transform().Rotation());
    const float pixel = 2 * range / Gl::Painter::ShadowSide;
    Vector3 place = toSun * center;
    place.x = std::round(place.x / pixel) * pixel;
    place.y = std::round(place.y / pixel) * pixel;
    const Matrix4 projection = glm::orthoLH_ZO(place.x - range, place.x + range, place.y - range,
        place.y + range, place.z - ShadowReach, place.z + ShadowReach);
    const Matrix4 toHalf = PlacementMatrix({0.5f, 0.5f, 0}, Quaternion(1, 0, 0, 0), {0.5f, 0.5f, 1});
    return toHalf * projection * glm::mat4_cast(toSun);
}

// Whether the camera draws over the whole screen, so that nothing is left of the frame before.
bool CoversScreen(const Handle<Camera>& camera) {
    return !camera->TargetTexture() && camera->ViewRectangle() == Rect{0, 0, 1, 1} &&
           (camera->ClearMode() == ClearMode::Sky || camera->ClearMode() == ClearMode::Color);
}

}

Graphics::Graphics() = default;
Graphics::~Graphics() = default;

int Graphics::MemorySize() const {
    // Graphics that share the machine's memory can use about half of it.
    return _memorySize > 0 ? _memorySize : Part<DeviceInfo>().SystemMemory() / 2;
}

void Graphics::OpenOffscreen() {
    Open(&Gl::OpenOffscreen);
}

void Graphics::Open(const std::function<std::unique_ptr<Gl::Context>()>& makeContext) {
    // A new context is current as soon as it is made, and closing the old one would end that.
    Close();
    _painter = std::make_unique<Gl::Painter>(makeContext());
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &_maximumTextureSize);
}

void Graphics::Close() {
    _painter.reset();
}

Gl::Painter& Graphics::Painter() {
    if (!_painter)
        OpenOffscreen();
    return *_painter;
}

void Graphics::Show(Ref<const DrawList> list, float pixelsPerUnit, int order) {
    _shown.push_back({std::move(list), pixelsPerUnit, order});
}

void Graphics::DrawFrame() {
    const bool isDrawn = _painter && _isWatched;
    // Copies are also made while the screen is not visible, by the functions that draw at once.
    if (_painter)
        _painter->RemoveStaleCopies();
    const std::size_t uploadedBefore = Gl::UploadedBytes();
    auto& world = Part<VisibleWorld>();
    world.BeginDrawing();
    std::vector<Handle<Camera>> cameras;
    for (Camera* const camera : world.ListOf<Camera>())
        cameras.emplace_back(camera);
    std::ranges::stable_sort(cameras, {}, [](const Handle<Camera>& camera) { return camera->DrawOrder(); });
    if (isDrawn) {
        _painter->DrawCalls = 0;
        _painter->Triangles = 0;
        _painter->SetSmoothEdges(_hasSmoothEdges);
        if (std::ranges::none_of(cameras, CoversScreen))
            _painter->TargetOf(nullptr).Clear();
    }
    for (const Handle<Camera>& camera : cameras) {
        if (!camera || !camera->IsOn())
            continue;
        if (isDrawn)
            Log::Guard([&] { DrawCamera(*camera); }, camera.Get());
        else
            world.Recycle(world.Collect(*camera));
    }

    std::vector<Shown> shown = std::exchange(_shown, {});
    if (!isDrawn)
        return;
    std::ranges::stable_sort(shown, {}, &Shown::Order);
    Gl::Target& screen = _painter->TargetOf(nullptr);
    for (const Shown& list : shown)
        Log::Guard([&] { _painter->DrawOver(screen, *list.List, list.PixelsPerUnit); });
    screen.Resolve();
    _painter->Context().Present(screen.Size());
    _lastFrame = {_painter->DrawCalls, _painter->Triangles, Gl::UploadedBytes() - uploadedBefore};
}

void Graphics::Draw(Camera& camera) {
    Part<VisibleWorld>().BeginDrawing();
    DrawCamera(camera);
}

void Graphics::DrawCamera(Camera& camera) {
    Gl::Painter& painter = Painter();
    auto& world = Part<VisibleWorld>();
    Picture picture = world.Collect(camera);
    const std::vector<Light*>& lights = world.ListOf<Light>();
    const Light* const sun = lights.empty() ? nullptr : lights.front();
    const Handle<RenderSettings> settings = camera.Get<RenderSettings>();
    const bool hasShadows = sun && sun->CastsShadows() && (!settings || settings->RendersShadows()) &&
                            Part<ShaderGlobals>().IsKeywordEnabled("RECEIVE_SHADOW");
    if (hasShadows) {
        const Matrix4 toShadow = ToShadow(camera, *sun);
        Picture casters = world.CollectShadowCasters(camera, toShadow);
        painter.Draw(picture, &casters, sun, toShadow);
        world.Recycle(std::move(casters));
    } else {
        painter.Draw(picture, nullptr, sun, Matrix4(1));
    }
    world.Recycle(std::move(picture));
}

void Graphics::Paint(const DrawList& list, const RenderTexture& texture) {
    Gl::Painter& painter = Painter();
    Gl::Target& target = painter.TargetOf(&texture);
    target.Clear();
    painter.DrawOver(target, list, 1);
    target.Resolve();
}

Image Graphics::ReadScreen() {
    return Painter().TargetOf(nullptr).ReadPixels();
}

Image Graphics::ReadPixels(const RenderTexture& texture) {
    return Painter().TargetOf(&texture).ReadPixels();
}

}
