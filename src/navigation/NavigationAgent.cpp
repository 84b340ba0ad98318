#include "navigation/NavigationAgent.h"

#include "navigation/NavigationLoop.h"
#include "navigation/WalkingCrowd.h"

namespace Engine {

namespace {

// A destination that has moved less than this part of the way there is still the same.
constexpr float Roughness = 0.05f;
// But never one that has moved further than this.
constexpr float Exactness = 0.01f;
// An agent that is slower has no direction.
constexpr float Standing = 0.1f;

}

Vector3 NavigationAgent::Velocity() const {
    const auto crowd = _crowd.lock();
    return crowd ? crowd->VelocityOf(_number) : Vector3(0);
}

void NavigationAgent::OnEnabled() {
    Part<NavigationLoop>().Add(*this);
}

void NavigationAgent::OnDisabled() {
    Part<NavigationLoop>().Remove(*this);
    if (const auto crowd = _crowd.lock())
        crowd->Remove(_number);
    _crowd.reset();
    _destination.reset();
}

void NavigationAgent::Steer(Detail::WalkingCrowd& crowd) {
    crowd.SetSpeed(_number, _speed, _acceleration);
    if (_isStopped || !_destination) {
        if (_sentTo)
            crowd.Halt(_number);
        _sentTo.reset();
        return;
    }
    const float rest = Distance(crowd.PositionOf(_number), *_destination);
    if (_sentTo && (crowd.IsSearching(_number) ||
                       Distance(*_sentTo, *_destination) <= std::max(Exactness, rest * Roughness)))
        return;
    crowd.Send(_number, *_destination);
    _sentTo = _destination;
}

void NavigationAgent::Follow(const Detail::WalkingCrowd& crowd, float seconds) {
    Engine::Transform& transform = Transform();
    Vector3 direction = crowd.VelocityOf(_number);
    direction.y = 0;
    const Quaternion rotation = transform.Rotation();
    transform.SetPlacement(crowd.PositionOf(_number),
        Length(direction) < Standing
            ? rotation
            : RotateTowards(rotation, LookRotation(direction), _angularSpeed * seconds));
}

}
