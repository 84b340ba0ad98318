#include "navigation/NavigationAgent.h"

#include "navigation/NavigationLoop.h"
#include "navigation/WalkingCrowd.h"

namespace Engine {

namespace {

// A path is not searched anew while the destination has moved by less than this share of the remaining
// distance.
constexpr float DestinationTolerance = 0.05f;
// A path is never searched anew for a smaller move of the destination than this, in units.
constexpr float LeastDestinationChange = 0.01f;
// In units a second. A slower agent keeps its rotation.
constexpr float LeastTurningSpeed = 0.1f;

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

void NavigationAgent::UpdateCrowd(Detail::WalkingCrowd& crowd) {
    crowd.SetSpeed(_number, _speed, _acceleration);
    if (_isStopped || !_destination) {
        if (_requestedDestination)
            crowd.ClearDestination(_number);
        _requestedDestination.reset();
        return;
    }
    const float remaining = Distance(crowd.PositionOf(_number), *_destination);
    if (_requestedDestination && (crowd.IsSearchingPath(_number) ||
                                     Distance(*_requestedDestination, *_destination) <=
                                         std::max(LeastDestinationChange, remaining * DestinationTolerance)))
        return;
    crowd.SetDestination(_number, *_destination);
    _requestedDestination = _destination;
}

void NavigationAgent::UpdateObject(const Detail::WalkingCrowd& crowd, float seconds) {
    Engine::Transform& transform = Transform();
    Vector3 direction = crowd.VelocityOf(_number);
    direction.y = 0;
    const Quaternion rotation = transform.Rotation();
    transform.SetPlacement(crowd.PositionOf(_number),
        Length(direction) < LeastTurningSpeed
            ? rotation
            : RotateTowards(rotation, LookRotation(direction), _angularSpeed * seconds));
}

}
