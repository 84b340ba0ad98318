#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Smooths the way to and from a seat. The avatar's position changes at once; its figure, to which this
// component belongs, glides there from its old place while the pose changes.
class FigureGlide final : public Engine::Component {
public:
    // Runs before the components that follow the figure.
    static constexpr int Order = -1;
    // The duration of a glide in seconds. The transition between the poses should take the same time: the
    // glide starts with it.
    static constexpr float Duration = 0.3f;
    // Over longer distances, in units, the figure doesn't glide but jumps.
    static constexpr float LongestWay = 8;
    // The same for heights. A player may sit down in the middle of a leap.
    static constexpr float HighestLeap = 2;

    // Call it before the avatar is moved.
    void Begin();

    void OnCreated() override;
    void OnLate() override;

private:
    // The longest wait, in seconds, for the pose to begin changing. The glide then starts without it.
    static constexpr float LongestWait = 0.25f;

    struct Place {
        Engine::Vector3 Position;
        Engine::Quaternion Rotation;
    };

    // The height of the floor before the avatar's seat, or of the avatar if it has none.
    float FloorHeight() const;
    // Whether the animator is in the pose of a leap, or in transition from it.
    bool IsLeaping() const;
    // Whether the animator is in transition to or from a seated pose.
    bool IsPoseChanging() const;
    // Moves the start to where the glide from there to its end suits the change of the pose.
    void FitStart(const Engine::Vector3& end);

    // The figure's local place when it doesn't glide.
    Place _rest{};
    // Where the glide started, in world space; none when the figure doesn't glide.
    std::optional<Place> _start;
    // How high the figure was above the floor at the start: 0, also in a leap, unless it was on a seat.
    float _heightAboveFloor = 0;
    float _waited = 0;
    float _time = 0;
};

}
