#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"

#include <limits>

namespace Content::Avatar {

// The scale of the texts and bars over a person's head. They shrink when the camera is close, so that they
// never cover the view. The scale follows the depth along the camera's axis: with the distance, they would
// grow towards the picture's corners.
inline float ScaleOverHead(const Engine::Vector3& place, const Engine::Camera& camera) {
    constexpr float FullSizeDistance = 5;
    const Engine::Transform& eye = camera.Transform();
    return std::clamp(Engine::Dot(place - eye.Position(), eye.Forward()) / FullSizeDistance, 0.1f, 1.0f);
}

// Places its object in each frame, after the camera has moved. With its former place, the object would fill
// the view for a frame when the camera jumps close to it.
class PlacedAfterCamera : public Engine::Component {
public:
    void OnEnabled() override {
        _placing.emplace(Engine::Phase::Layout, [this] {
            if (const Engine::Handle<Engine::Camera> camera = Engine::Camera::Main())
                Place(*camera);
        });
    }

    void OnDisabled() override { _placing.reset(); }

private:
    virtual void Place(const Engine::Camera& camera) = 0;

    std::optional<Engine::PhaseWork> _placing;
};

// Scales its object by ScaleOverHead.
class NearLimit final : public PlacedAfterCamera {
public:
    // The object's scale while the camera is far away.
    float _fullScale = 1;

private:
    void Place(const Engine::Camera& camera) override {
        const Engine::Vector3 scale(_fullScale * ScaleOverHead(Transform().Position(), camera));
        // For most people the scale stays the same. Setting it only on a change saves updating all transforms
        // below.
        if (scale != Transform().LocalScale())
            Transform().SetLocalScale(scale);
    }
};

// Brings its object closer to the camera, so that a wall beside or behind a person doesn't cut off what
// stands over his head. The object gets smaller as it comes closer, and thus looks as if it were in its
// parent's place.
class BeforeWalls final : public PlacedAfterCamera {
public:
    // How far the object may come closer. People's bodies keep this distance from walls, so that a wall
    // before a person still hides the object.
    float _reach = 0.35f;
    // How far it may rise on the way, so that nobody sees it come out of the floor above the person.
    float _rise = std::numeric_limits<float>::infinity();

private:
    void Place(const Engine::Camera& camera) override {
        // The least share of the way from the camera.
        constexpr float Nearest = 0.35f;
        const Engine::Vector3 eye = camera.Transform().Position();
        const Engine::Vector3 place = Transform().Parent()->Position();
        const float share = std::max({1 - _reach / std::max(Engine::Distance(eye, place), 0.01f),
            1 - _rise / std::max(eye.y - place.y, 0.01f), Nearest});
        Transform().SetLocalScale(Engine::Vector3(share));
        Transform().SetPosition(Engine::Lerp(eye, place, share));
    }
};

}
