#pragma once

#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <array>

namespace Engine {

// What a camera clears before it draws. Sky clears the depths only, and draws the sky behind everything.
enum class ClearMode { Sky, Color, Depth, Nothing };

// Draws the world as seen from its object along the object's +z axis, on the screen or into a texture. Screen
// points are in pixels, viewport points go from 0 to 1, both from the lower left; their z is the distance
// from the camera along its viewing direction.
class Camera final : public Component {
public:
    // The first enabled camera whose object has the tag "MainCamera", or none.
    static Handle<Camera> Main();

    // --- View ---

    // The vertical angle of view, in degrees.
    float FieldOfView() const { return _fieldOfView; }

    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }

    bool IsOrthographic() const { return _isOrthographic; }

    void SetOrthographic(bool isOrthographic) { _isOrthographic = isOrthographic; }

    // Half the height of what an orthographic camera sees, in units of the world.
    float OrthographicSize() const { return _orthographicSize; }

    void SetOrthographicSize(float size) { _orthographicSize = size; }

    float NearClip() const { return _nearClip; }

    void SetNearClip(float distance) { _nearClip = distance; }

    float FarClip() const { return _farClip; }

    void SetFarClip(float distance) { _farClip = distance; }

    // --- Picture ---

    // Cameras with a lower order draw first.
    int DrawOrder() const { return _drawOrder; }

    void SetDrawOrder(int order) { _drawOrder = order; }

    Engine::ClearMode ClearMode() const { return _clearMode; }

    void SetClearMode(Engine::ClearMode mode) { _clearMode = mode; }

    const Color& BackgroundColor() const { return _backgroundColor; }

    void SetBackgroundColor(const Color& color) { _backgroundColor = color; }

    // The layers that the camera draws.
    LayerMask Layers() const { return _layers; }

    void SetLayers(LayerMask layers) { _layers = layers; }

    // The distance up to which objects of each layer are drawn; 0 stands for the far clip distance.
    const std::array<float, 32>& LayerDistances() const { return _layerDistances; }

    void SetLayerDistances(const std::array<float, 32>& distances) { _layerDistances = distances; }

    // Whether LayerDistances are measured in all directions, or else along the viewing direction.
    bool HasSphericalLayerDistances() const { return _hasSphericalLayerDistances; }

    void SetSphericalLayerDistances(bool isSpherical) { _hasSphericalLayerDistances = isSpherical; }

    // The texture that the camera draws into; none for the screen.
    const Ref<RenderTexture>& TargetTexture() const { return _targetTexture; }

    void SetTargetTexture(Ref<RenderTexture> texture) { _targetTexture = std::move(texture); }

    // The part of the screen or texture that the camera fills, in viewport points.
    const Rect& ViewRectangle() const { return _viewRectangle; }

    void SetViewRectangle(const Rect& rectangle) { _viewRectangle = rectangle; }

    // The same part, in pixels.
    Rect PixelRectangle() const;

    // Draws one picture at once, even if the camera is disabled.
    void Render();

    // --- Points ---

    // The matrix from the world to the space of the camera, which looks along +z.
    Matrix4 ViewMatrix() const;
    // The matrix from the space of the camera to clip space.
    Matrix4 ProjectionMatrix() const;

    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;

    // The ray from the near clip plane through the point into the world.
    Ray ViewportToRay(const Vector2& point) const;
    Ray ScreenToRay(const Vector2& point) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    // Half the width and height of what the camera sees at a distance.
    Vector2 HalfSizeAt(float distance) const;

    float _fieldOfView = 60;
    bool _isOrthographic = false;
    float _orthographicSize = 5;
    float _nearClip = 0.3f;
    float _farClip = 1000;
    int _drawOrder = 0;
    Engine::ClearMode _clearMode = Engine::ClearMode::Sky;
    Color _backgroundColor{0.19f, 0.3f, 0.47f};
    LayerMask _layers = LayerMask::All();
    std::array<float, 32> _layerDistances{};
    bool _hasSphericalLayerDistances = false;
    Ref<RenderTexture> _targetTexture;
    Rect _viewRectangle{0, 0, 1, 1};
};

// Options for the camera of the same object.
class RenderSettings final : public Component {
public:
    bool RendersShadows() const { return _rendersShadows; }

    void SetRendersShadows(bool rendersShadows) { _rendersShadows = rendersShadows; }

private:
    bool _rendersShadows = true;
};

}
