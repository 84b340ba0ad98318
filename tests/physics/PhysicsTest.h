/*
 * Shared ground for the physics tests: a matcher for vectors, the length of a step and helpers
 * that put simple colliders and bodies into the scene. The helpers return references to components
 * that belong to their nodes.
 */
#pragma once

#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "physics/CapsuleCollider.h"
#include "physics/MeshCollider.h"
#include "physics/Physics.h"
#include "physics/Rigidbody.h"
#include "physics/SphereCollider.h"
#include "support/EngineTest.h"

// The tolerance limits the distance between the two vectors as a whole, not the error of one
// component, and is itself still accepted.
MATCHER_P2(IsNear, expected, tolerance, "") {
    return Engine::Distance(arg, expected) <= tolerance;
}

// A test with things to push. Each physics step takes 0.02 seconds.
class PhysicsTest : public EngineTest {
protected:
    static constexpr double Step = 0.02;

    // A box that stands still.
    static Engine::BoxCollider& Block(const Engine::Vector3& position, const Engine::Vector3& size) {
        Engine::SceneNode& node = Engine::NewNode("block");
        node.Transform().SetPosition(position);
        auto& box = node.Add<Engine::BoxCollider>();
        // Sizes are whole edge lengths around the position, so a block reaches half its size to
        // each side.
        box.SetSize(size);
        return box;
    }

    // The top of the ground is at height 0.
    static Engine::BoxCollider& Ground() { return Block({0, -1, 0}, {1000, 2, 1000}); }

    static Engine::Rigidbody& Ball(const Engine::Vector3& position, float radius = 0.5f) {
        Engine::SceneNode& node = Engine::NewNode("ball");
        node.Transform().SetPosition(position);
        node.Add<Engine::SphereCollider>().SetRadius(radius);
        return node.Add<Engine::Rigidbody>();
    }

    static Engine::Rigidbody& Crate(
        const Engine::Vector3& position, const Engine::Vector3& size = {1, 1, 1}) {
        Engine::SceneNode& node = Engine::NewNode("crate");
        node.Transform().SetPosition(position);
        node.Add<Engine::BoxCollider>().SetSize(size);
        return node.Add<Engine::Rigidbody>();
    }
};
