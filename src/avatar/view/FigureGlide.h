#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Shows how an avatar sits down and gets up. His place changes at once; his figure, which this is a part of,
// glides there from where it was, while its pose changes.
class FigureGlide final : public Engine::Component {
public:
    // Before all that follows the figure.
    static constexpr int Order = -1;
    // How long it takes, in seconds. The pose should change in the same time, with which it begins.
    static constexpr float Duration = 0.3f;
    // Nobody is seen to go further than this.
    static constexpr float LongestWay = 8;

    // Call it before the avatar is moved.
    void Begin();

    void OnCreated() override;
    void OnLate() override;

private:
    // In seconds: without a change of the pose it begins then.
    static constexpr float LongestWait = 0.25f;

    struct Place {
        Engine::Vector3 Position;
        Engine::Quaternion Rotation;
    };

    // Whether it goes over to the pose of a seat, or from there.
    bool IsPoseChanging() const;

    // Within the avatar, when it doesn't glide.
    Place _rest{};
    // In the world; none when it doesn't glide.
    std::optional<Place> _start;
    float _waited = 0;
    float _time = 0;
};

}
