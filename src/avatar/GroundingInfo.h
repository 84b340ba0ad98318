#pragma once

#include "engine/scene/SceneNode.h"
#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary {

// What one walks on, or in.
enum class SurfaceType { Default, Water };

// Whether something stands on the ground, and on which.
struct GroundingInfo {
    // What colliders of water are tagged with.
    static constexpr const char* WATER_TAG = "Water";

    bool IsGrounded = false;
    Zimbary::SurfaceType SurfaceType = Zimbary::SurfaceType::Default;

    GroundingInfo() = default;

    GroundingInfo(bool isGrounded, Zimbary::SurfaceType surface)
        : IsGrounded(isGrounded)
        , SurfaceType(surface) {}

    GroundingInfo(const Engine::GroundReport& report)
        : IsGrounded(report.FoundAnyGround) {
        SetSurface(report.Collider);
    }

    // Without a collider, there is nothing special.
    static Zimbary::SurfaceType GetTypeFromSurfaceCollider(const Engine::Handle<Engine::Collider>& collider) {
        return collider && collider->Node().Tag() == WATER_TAG ? Zimbary::SurfaceType::Water
                                                               : Zimbary::SurfaceType::Default;
    }

    void SetSurface(const Engine::Handle<Engine::Collider>& collider) {
        SurfaceType = GetTypeFromSurfaceCollider(collider);
    }

    bool operator==(const GroundingInfo&) const = default;
};

}
