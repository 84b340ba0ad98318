/*
 * Registers enabled cameras with the visible world and converts points between world, viewport and
 * pixels. The conversions and the projection share HalfSizeAt, which tells how much is visible at
 * a distance; this keeps computed points in line with the drawn picture. The screen methods wrap
 * the viewport methods and only add the step through PixelRectangle.
 */
#include "engine/graphics/Camera.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"

#include <glm/ext/matrix_clip_space.hpp>

namespace Engine {

Handle<Camera> Camera::Main() {
    for (Camera* const camera : Part<VisibleWorld>().ListOf<Camera>()) {
        if (camera->Node().Tag() == "MainCamera")
            return camera;
    }
    return nullptr;
}

void Camera::OnEnabled() {
    // Makes sure that Graphics exists, which draws in each frame.
    Part<Graphics>();
    // Main searches this list, so it finds a camera only between OnEnabled and OnDisabled.
    Part<VisibleWorld>().Add(*this);
}

void Camera::OnDisabled() {
    Part<VisibleWorld>().Remove(*this);
}

Rect Camera::PixelRectangle() const {
    const Vector2 size = _targetTexture ? _targetTexture->Size() : Part<DeviceInfo>().ScreenSize();
    // A view rectangle of {0.5, 0, 0.5, 1} on 1920 x 1080 pixels gives {960, 0, 960, 1080}.
    return {_viewRectangle.X * size.x, _viewRectangle.Y * size.y, _viewRectangle.Width * size.x,
        _viewRectangle.Height * size.y};
}

void Camera::Render() {
    Part<Graphics>().Draw(*this);
}

Vector2 Camera::HalfSizeAt(float distance) const {
    // With 60 degrees, half the height at distance 10 is 10 * tan(30°), about 5.77. An
    // orthographic camera sees the same height at every distance.
    const float height =
        _isOrthographic ? _orthographicSize : distance * std::tan(_fieldOfView / 2 * DegreesToRadians);
    const Rect pixels = PixelRectangle();
    // A rectangle without height counts as square, which avoids a division by zero.
    return {pixels.Height > 0 ? height * pixels.Width / pixels.Height : height, height};
}

Matrix4 Camera::ViewMatrix() const {
    // The object's scale does not count.
    return glm::inverse(PlacementMatrix(Transform().Position(), Transform().Rotation(), Vector3(1)));
}

Matrix4 Camera::ProjectionMatrix() const {
    // A frustum is described by its borders on the near plane, so the size is taken there.
    const Vector2 half = HalfSizeAt(_nearClip);
    return _isOrthographic ? glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, _nearClip, _farClip)
                           : glm::frustumLH_NO(-half.x, half.x, -half.y, half.y, _nearClip, _farClip);
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    const Vector3 seen = TransformPoint(ViewMatrix(), point);
    // Behind a perspective camera z and the half sizes are negative, which mirrors x and y.
    // Callers must check z to tell such points apart.
    const Vector2 half = HalfSizeAt(seen.z);
    // At distance 0 a perspective camera sees no area to divide by, so the middle is returned.
    if (half.y == 0)
        return {0.5f, 0.5f, seen.z};
    return {seen.x / half.x / 2 + 0.5f, seen.y / half.y / 2 + 0.5f, seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    // Viewport 0.75 becomes 0.5, half of the way from the middle to the border.
    const Vector2 seen = (Vector2(point) * 2.0f - 1.0f) * HalfSizeAt(point.z);
    return Transform().Position() + Transform().Rotation() * Vector3(seen, point.z);
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector3 viewport = WorldToViewport(point);
    const Rect pixels = PixelRectangle();
    // With the rectangle {960, 0, 960, 1080}, viewport x 0.5 becomes 0.5 * 960 + 960 = 1440.
    return {Vector2(viewport) * pixels.Size() + pixels.Min(), viewport.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    const Rect pixels = PixelRectangle();
    return ViewportToWorld({(Vector2(point) - pixels.Min()) / pixels.Size(), point.z});
}

Ray Camera::ViewportToRay(const Vector2& point) const {
    const Vector3 origin = ViewportToWorld({point, _nearClip});
    // Orthographic rays are parallel. Perspective rays lead away from the camera's position, so
    // the near clip distance must not be 0, or there is no direction.
    return {origin, _isOrthographic ? Transform().Forward() : Normalized(origin - Transform().Position())};
}

Ray Camera::ScreenToRay(const Vector2& point) const {
    const Rect pixels = PixelRectangle();
    return ViewportToRay((point - pixels.Min()) / pixels.Size());
}

}
