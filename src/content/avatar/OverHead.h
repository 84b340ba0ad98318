#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"

namespace Content::Avatar {

// The scale of the texts and bars over a person's head. They shrink when the camera is close, so that they
// never cover the view. The scale follows the depth along the camera's axis: with the distance, they would
// grow towards the picture's corners.
inline float ScaleOverHead(const Engine::Vector3& place, const Engine::Camera& camera) {
    constexpr float FullSizeDistance = 5;
    const Engine::Transform& eye = camera.Transform();
    return std::clamp(Engine::Dot(place - eye.Position(), eye.Forward()) / FullSizeDistance, 0.1f, 1.0f);
}

// Scales its object by ScaleOverHead in each frame, after the camera has moved. With its former place, the
// object would fill the view for a frame when the camera jumps close to it.
class NearLimit final : public Engine::Component {
public:
    // The object's scale while the camera is far away.
    float _fullScale = 1;

    void OnEnabled() override {
        _scaling.emplace(Engine::Phase::Layout, [this] { Scale(); });
    }

    void OnDisabled() override { _scaling.reset(); }

private:
    void Scale() {
        if (const Engine::Handle<Engine::Camera> camera = Engine::Camera::Main()) {
            const Engine::Vector3 scale(_fullScale * ScaleOverHead(Transform().Position(), *camera));
            // For most people the scale stays the same. Setting it only on a change saves updating all
            // transforms below.
            if (scale != Transform().LocalScale())
                Transform().SetLocalScale(scale);
        }
    }

    std::optional<Engine::PhaseWork> _scaling;
};

}
