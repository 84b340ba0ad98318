#include "physics/MotorMove.h"

#include "engine/core/Clock.h"
#include "physics/Surroundings.h"

namespace Engine::Detail {

namespace {

// Distances that differ by less are treated as equal.
constexpr double Tolerance = 0.005;
// Shorter moves are left out, so that a standing character stays exactly where it is.
constexpr double ShortestMove = 1e-4;
// The radius of a sweep that only asks what is in between.
constexpr double Thin = 0.01;
// How often a motion may change its direction in a step.
constexpr int MaximumTurns = 6;

Rigidbody* FreeBody(const Solid& solid) {
    auto* body = dynamic_cast<Rigidbody*>(Mover::Of(solid.Owner()).Get());
    return body && !body->IsKinematic() ? body : nullptr;
}

}

void MotorMove::Begin(
    const Vector3& position, const Quaternion& rotation, float reach, IMotorController& controller) {
    _controller = &controller;
    _position = position;
    const auto& capsule = _motor.Node().Require<CapsuleCollider>();
    const Vector3 scale = _motor.Transform().WorldScale();
    _radius = capsule.Radius() * std::max(scale.x, scale.z);
    const glm::dquat turn(rotation);
    const Vector3d center = turn * Vector3d(capsule.Center() * scale);
    _up = turn * Vector3d(0, 1, 0);
    const Vector3d half = _up * std::max(0.0, capsule.Height() * scale.y / 2 - _radius);
    _core = {center - half, center + half};
    _steepestSlopeCosine = std::cos(glm::radians(_motor._steepestSlope + 0.01));
    _highestStep = _motor._highestStep;
    FindSolidsWithin(reach);
}

void MotorMove::FindSolidsWithin(float reach) {
    _reach = reach;
    const auto margin = Vector3(static_cast<float>(_radius + Tolerance) + reach);
    const Vector3 start = CoreAt(_position).Start;
    const Vector3 end = CoreAt(_position).End;
    _solids.clear();
    FindSolids(
        Bounds::Between(glm::min(start, end) - margin, glm::max(start, end) + margin),
        [&](Collider& collider) {
            return Mover::Of(collider).Get() != &_motor &&
                   _controller->IsColliderValidForCollisions(collider);
        },
        _solids);
}

std::optional<MotorMove::Hit> MotorMove::Sweep(
    const Vector3d& from, const Vector3d& motion, double grazing) const {
    const double length = glm::length(motion);
    if (length == 0)
        return {};
    const Segment core = CoreAt(from);
    std::optional<Hit> first;
    for (const Solid& solid : _solids) {
        const auto sweepHit = SweepCapsule(solid, core, motion, _radius);
        if (!sweepHit || (grazing > 0 && -glm::dot(motion, sweepHit->Contact.Normal) < grazing * length))
            continue;
        Hit hit{&solid, sweepHit->Contact, solid.FaceNormalAt(sweepHit->Contact, _up), sweepHit->Fraction};
        if (!first) {
            first = hit;
            continue;
        }
        // Of solids that are hit at almost the same time, the most level one counts: a character that stands
        // at a wall stands on the floor.
        const double later = (hit.Fraction - first->Fraction) * length;
        const bool isMoreLevel = glm::dot(hit.FaceNormal, _up) > glm::dot(first->FaceNormal, _up);
        const double fraction = std::min(hit.Fraction, first->Fraction);
        if (later < (isMoreLevel ? Tolerance / 2 : -Tolerance / 2))
            first = hit;
        first->Fraction = fraction;
    }
    return first;
}

bool MotorMove::HasStepBelow(const Vector3d& position, const Vector3d& point) const {
    const Vector3d start = CoreAt(position).Start;
    const Vector3d motion = -_up * (glm::dot(start - point, _up) + _highestStep + Tolerance);
    const Solid* nearest = nullptr;
    SweepHit first{2, {}};
    for (const Solid& solid : _solids) {
        const auto sweepHit = SweepCapsule(solid, {start, start}, motion, Thin);
        if (sweepHit && sweepHit->Fraction < first.Fraction) {
            first = *sweepHit;
            nearest = &solid;
        }
    }
    return nearest && IsWalkable(nearest->FaceNormalAt(first.Contact, _up));
}

bool MotorMove::IsStable(const Hit& hit, const Vector3d& position) const {
    const bool isStable = IsWalkable(hit.FaceNormal) &&
                          (IsWalkable(hit.Contact.Normal) || HasStepBelow(position, hit.Contact.Position));
    MotorHit report = ReportOf(hit, isStable);
    _controller->ProcessHitStabilityReport(report);
    return report.IsStable;
}

MotorHit MotorMove::ReportOf(const Hit& hit, bool isStable) const {
    return {
        hit.Solid->Owner(), hit.Contact.Position, isStable ? hit.FaceNormal : hit.Contact.Normal, isStable};
}

void MotorMove::ResolveOverlaps() {
    constexpr int Rounds = 3;
    // Between surfaces that are almost parallel, the way out would be very long; then the capsule stays.
    constexpr double LongestExit = 4;
    for (int round = 0; round < Rounds; ++round) {
        std::vector<Constraint> constraints;
        double deepest = 0;
        for (const Solid& solid : _solids) {
            const auto closest = solid.ClosestTo(CoreAt(_position));
            const double depth = closest ? _radius - closest->Distance : 0;
            // Bodies that move freely are pushed away by the physics step.
            if (depth < ShortestMove || FreeBody(solid))
                continue;
            constraints.push_back({closest->Normal, depth});
            deepest = std::max(deepest, depth);
            if (round == 0 && depth > Tolerance)
                _controller->OnDiscreteCollisionDetected(solid.Owner());
        }
        if (constraints.empty())
            return;
        const auto motion = SolveConstraints(Vector3d(0), constraints);
        if (!motion || glm::length(*motion) > LongestExit * deepest)
            return;
        if (glm::length(*motion) > _reach)
            FindSolidsWithin(static_cast<float>(glm::length(*motion)));
        // A car that drives right up to a wall would push the capsule to the other side.
        const auto isInTheWay = [&](const Solid& solid) {
            return SweepCapsule(solid, CoreAt(_position), *motion, Thin).has_value();
        };
        if (std::ranges::any_of(_solids, isInTheWay))
            return;
        _position += *motion;
    }
}

GroundReport MotorMove::FindGround(float reach) {
    constexpr double GroundGap = 3 * Tolerance;
    const Vector3d down = -_up * (reach + GroundGap);
    auto hit = Sweep(_position, down);
    if (!hit)
        return {};
    Vector3d place = _position + down * hit->Fraction;
    bool isStable = IsStable(*hit, place);
    if (!isStable && reach > 0) {
        // A character that walks along the foot of a steep surface touches it just above the floor.
        constexpr double LargestShift = 0.1;
        const Vector3d foot = Slide(_position, down, Vector3d(0), {}, true).Position;
        const auto floor = Sweep(foot, -_up * GroundGap);
        if (floor && glm::distance(foot, _position) < LargestShift && IsStable(*floor, foot)) {
            hit = floor;
            place = foot;
            isStable = true;
        }
    }
    const double drop = glm::distance(place, _position);
    if (!isStable && drop > GroundGap)
        return {};
    if (isStable && drop > ShortestMove)
        _position = place;
    const MotorHit report = ReportOf(*hit, isStable);
    _controller->OnGroundHit(report);
    return {true, isStable, report.Normal, report.Collider};
}

MotorMove::Obstacle MotorMove::PushOrBlock(const Hit& hit, SlideResult& result) const {
    Rigidbody* const body = FreeBody(*hit.Solid);
    if (!body) {
        result.IsBlocked = true;
        return {hit.Contact.Normal};
    }
    // The push makes the body as fast as the character, as far as the character is strong enough.
    const Vector3 point = hit.Contact.Position;
    const Vector3 normal = hit.Contact.Normal;
    const double inverseMass = body->InverseMassAt(point, normal);
    const double bodySpeed = -Dot(body->VelocityAt(point), normal);
    const double missingSpeed = -glm::dot(result.Velocity, hit.Contact.Normal) - bodySpeed;
    const double push = std::clamp(
        missingSpeed / inverseMass, 0.0, static_cast<double>(_motor._strength) * Clock::StepLength());
    result.Pushes.push_back({body, normal * static_cast<float>(-push), point});
    return {hit.Contact.Normal, std::max(0.0, bodySpeed + push * inverseMass)};
}

MotorMove::SlideResult MotorMove::Slide(const Vector3d& from, const Vector3d& wanted,
    const Vector3d& velocity, std::optional<Vector3d> ground, bool mayLand) const {
    SlideResult result{from, velocity};
    // The surface under the motion, such as the edge of a step. The velocity follows the ground itself.
    std::optional<Vector3d> footing = ground;
    Vector3d motion = wanted;
    double remaining = 1;
    for (int turn = 0; turn < MaximumTurns; ++turn) {
        const auto hit = Sweep(result.Position, motion);
        result.Position += motion * (hit ? hit->Fraction : 1.0);
        if (!hit)
            break;
        remaining *= 1 - hit->Fraction;
        const bool isFloor =
            IsWalkable(hit->FaceNormal) && IsWalkable(hit->Contact.Normal) && (ground || mayLand);
        result.Hits.push_back(ReportOf(*hit, isFloor));
        if (isFloor) {
            footing = hit->Contact.Normal;
            ground = ground.value_or(hit->FaceNormal);
        } else {
            result.Obstacles.push_back(PushOrBlock(*hit, result));
        }
        motion = LimitMotion(wanted * remaining, result.Obstacles, footing);
        result.Velocity = LimitVelocity(velocity, result.Obstacles, ground);
    }
    return result;
}

Vector3d MotorMove::LimitMotion(
    const Vector3d& motion, std::vector<Obstacle> obstacles, const std::optional<Vector3d>& ground) const {
    // In this step, the pushed bodies move only after the character.
    for (Obstacle& obstacle : obstacles)
        obstacle.Speed = 0;
    return LimitVelocity(motion, obstacles, ground);
}

Vector3d MotorMove::LimitVelocity(const Vector3d& speed, const std::vector<Obstacle>& obstacles,
    const std::optional<Vector3d>& ground) const {
    std::vector<Constraint> constraints;
    for (const Obstacle& obstacle : obstacles) {
        Vector3d normal = obstacle.Normal;
        // Only the horizontal part counts on the ground, so a slope that is too steep stops the character
        // like a wall.
        if (ground)
            normal -= *ground * (glm::dot(normal, _up) / glm::dot(*ground, _up));
        const double length = glm::length(normal);
        if (length > 1e-6)
            constraints.push_back({normal / length, -obstacle.Speed / length});
    }
    const Vector3d allowed =
        SolveConstraints(ground ? Horizontal(speed) : speed, constraints).value_or(Vector3d(0));
    return ground ? ProjectOntoGround(*ground, allowed) : allowed;
}

std::optional<MotorMove::SlideResult> MotorMove::TryStepUp(const Vector3d& motion, const Vector3d& velocity,
    const Vector3d& ground, const SlideResult& blocked) const {
    // On its way up and down, the capsule passes the edges of walls and floors that are beside it.
    constexpr double Beside = 0.05;
    const auto ceiling = Sweep(_position, _up * _highestStep, Beside);
    const double rise = _highestStep * (ceiling ? ceiling->Fraction : 1);
    SlideResult result = Slide(_position + _up * rise, motion, velocity, ground, false);
    if (glm::dot(result.Position - blocked.Position, Horizontal(motion)) < ShortestMove * glm::length(motion))
        return {};
    const Vector3d down = -_up * (rise + 2 * Tolerance);
    const auto top = Sweep(result.Position, down, Beside);
    if (!top || FreeBody(*top->Solid))
        return {};
    result.Position += down * top->Fraction;
    const double feet = glm::dot(CoreAt(_position).Start, _up) - _radius;
    if (glm::dot(top->Contact.Position, _up) > feet + _highestStep + ShortestMove ||
        !IsStable(*top, result.Position))
        return {};
    return result;
}

void MotorMove::Walk(const Vector3& normal, Vector3& velocity, float seconds) {
    const Vector3d ground = normal;
    const Vector3d motion = ProjectOntoGround(ground, Vector3d(velocity) * static_cast<double>(seconds));
    const SlideResult result = Slide(_position, motion, velocity, ground, true);
    const auto step = result.IsBlocked ? TryStepUp(motion, velocity, ground, result) : std::nullopt;
    velocity = Apply(step ? *step : result);

    const Vector3d down = -_up * (_highestStep + Tolerance);
    const auto floor = Sweep(_position, down);
    if (floor && floor->Fraction * glm::length(down) > ShortestMove &&
        IsStable(*floor, _position + down * floor->Fraction))
        _position += down * floor->Fraction;
}

void MotorMove::Fly(bool mayLand, Vector3& velocity, float seconds) {
    velocity =
        Apply(Slide(_position, Vector3d(velocity) * static_cast<double>(seconds), velocity, {}, mayLand));
}

Vector3 MotorMove::Apply(const SlideResult& result) {
    _position = result.Position;
    for (const Push& push : result.Pushes)
        push.Body->AddForceAt(push.Impulse, push.Position, ForceMode::Impulse);
    for (const MotorHit& hit : result.Hits)
        _controller->OnMovementHit(hit);
    return result.Velocity;
}

}
