#include "player/character/GroundProbe.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "foundation/helpers/CancellationTokenSourceExtensions.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary {

using namespace Engine;

namespace {

// The distance between the ground and the sphere at the start of the cast. A cast doesn't detect colliders
// that it starts in.
constexpr float Clearance = 0.1f;

}

void GroundProbe::StartProbing() {
    _probing = Gameplay::Utils::Renew(_probing);
    Probe(_probing->Token()).Forget();
}

void GroundProbe::StopProbing() {
    Gameplay::Utils::Kill(_probing);
}

Task<> GroundProbe::Probe(CancellationToken token) {
    while (true) {
        UpdateGround();
        // If a period is about as long as a frame, the delay must not take two frames.
        co_await Delay(RefreshPeriod() - 0.5 * static_cast<double>(Clock::FrameDuration()), token);
    }
}

void GroundProbe::UpdateGround() {
    const Vector3 center = Transform().Position() + Axis::Up * (_probeRadius + Clearance);
    const auto hit = Physics::SphereCast({center, -Axis::Up}, _probeRadius, _maximumProbingDistance);
    _groundingInfo = {};
    if (!hit)
        return;
    _groundingInfo.IsGrounded = hit->Distance < _maximumAcceptableGroundDistance + Clearance;
    _groundingInfo.SetSurface(hit->Collider);
}

}
