#pragma once

#include "engine/scene/SceneNode.h"
#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary {

// The types of ground that change how an avatar moves.
enum class SurfaceType { Default, Water };

// Whether an avatar touches the ground, and what kind of ground it is.
struct GroundingInfo {
    // The tag of water colliders.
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

    // Returns Default for no collider.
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
