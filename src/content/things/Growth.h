#pragma once

#include "engine/graphics/Renderer.h"
#include "world/entities/IEntityPartController.h"

namespace Content {

// Lets a house or a vehicle that somebody has just got grow into its place, with dust and a soft sound. What
// was there before the player came has always been there. Nothing but its looks grows: whatever it carries or
// runs into is there at once.
class Growth final : public Engine::Component,
                     public Quenlow::Zimbary::Gameplay::Entities::IEntityPartController {
public:
    // Half as long as the ground that it takes.
    float _radius = 1;

    // In seconds.
    static constexpr float Duration = 0.3f;

    void Initialize(Quenlow::Zimbary::Gameplay::Entities::EntityActor& actor) override;
    void OnFrame() override;

private:
    struct Part {
        Engine::Handle<Engine::Transform> Place;
        Engine::Vector3 Position;
        Engine::Vector3 Scale;
        // From the object's own place.
        Engine::Vector3 Offset;
    };

    void Collect(const Engine::SceneNode& node);
    // Some models take a moment to be made.
    bool IsModelled() const;
    void Show(float size);
    void RaiseDust();

    std::vector<Part> _parts;
    // Frames in which it may still be brought to its place.
    int _framesToWait = 2;
    float _time = 0;
    Engine::Handle<Engine::SceneNode> _dust;
};

}
