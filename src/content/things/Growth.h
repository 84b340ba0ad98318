#pragma once

#include "engine/graphics/Renderer.h"
#include "world/entities/IEntityPartController.h"

namespace Content {

// Animates a new house or vehicle, which grows into its place with dust and a soft sound. Those that exist
// when the player arrives appear at once. Only the visible parts are scaled: colliders and seats have their
// full size from the start.
class Growth final : public Engine::Component,
                     public Quenlow::Zimbary::Gameplay::Entities::IEntityPartController {
public:
    // Half the length of the ground that the thing covers.
    float _radius = 1;

    // Duration of the animation, in seconds.
    static constexpr float Duration = 0.3f;

    void Initialize(Quenlow::Zimbary::Gameplay::Entities::EntityActor& actor) override;
    void OnFrame() override;

private:
    struct Part {
        Engine::Handle<Engine::Transform> Place;
        Engine::Vector3 Position;
        Engine::Vector3 Scale;
        // Position relative to the growing object.
        Engine::Vector3 Offset;
    };

    void Collect(const Engine::SceneNode& node);
    // Whether all parts have their meshes: some are made on another thread.
    bool IsModelled() const;
    void ScaleParts(float size);
    void RaiseDust();

    std::vector<Part> _parts;
    // Frames to wait before the animation, since the new object may still be moved to its place.
    int _framesToWait = 2;
    float _time = 0;
    Engine::Handle<Engine::SceneNode> _dust;
};

}
