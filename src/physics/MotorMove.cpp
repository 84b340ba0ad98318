#include "physics/MotorMove.h"

#include "engine/core/Clock.h"
#include "physics/Surroundings.h"

namespace Engine::Detail {

namespace {

// Distances that differ by less count as the same.
constexpr double Near = 0.005;
// Less than this is not worth a move: who stands still does not stir.
constexpr double Still = 1e-4;
// A way is bent at most so often in a step.
constexpr int Bends = 6;

Rigidbody* LooseBody(const Solid& solid) {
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
    const Point center = turn * Point(capsule.Center() * scale);
    _up = turn * Point(0, 1, 0);
    const Point half = _up * std::max(0.0, capsule.Height() * scale.y / 2 - _radius);
    _core = {center - half, center + half};
    _leastLevel = std::cos(glm::radians(_motor._steepestSlope + 0.01));
    _highestStep = _motor._highestStep;

    const auto margin = Vector3(static_cast<float>(_radius + Near) + reach);
    const Vector3 start = CoreAt(_position).Start;
    const Vector3 end = CoreAt(_position).End;
    _solids.clear();
    FindSolids(
        Bounds::Between(glm::min(start, end) - margin, glm::max(start, end) + margin),
        [&](Collider& collider) {
            return Mover::Of(collider).Get() != &_motor && controller.IsColliderValidForCollisions(collider);
        },
        _solids);
}

std::optional<MotorMove::Hit> MotorMove::Sweep(const Point& from, const Point& way) const {
    const double length = glm::length(way);
    if (length == 0)
        return {};
    const Line core = CoreAt(from);
    std::optional<Hit> first;
    for (const Solid& solid : _solids) {
        const auto meeting = Meet(solid, core, way, _radius);
        if (!meeting)
            continue;
        Hit hit{&solid, meeting->Where, solid.FaceAt(meeting->Where, _up), meeting->Part};
        if (!first) {
            first = hit;
            continue;
        }
        // Of what is met at the same time, the most level counts: one stands on the floor, not on the foot of
        // a wall.
        const double later = (hit.Part - first->Part) * length;
        const bool isMoreLevel = glm::dot(hit.Face, _up) > glm::dot(first->Face, _up);
        const double part = std::min(hit.Part, first->Part);
        if (later < (isMoreLevel ? Near / 2 : -Near / 2))
            first = hit;
        first->Part = part;
    }
    return first;
}

bool MotorMove::HasStepBelow(const Point& position, const Point& spot) const {
    constexpr double Thin = 0.01;
    const Point start = CoreAt(position).Start;
    const Point way = -_up * (glm::dot(start - spot, _up) + _highestStep + Near);
    const Solid* nearest = nullptr;
    Meeting first{2, {}};
    for (const Solid& solid : _solids) {
        const auto meeting = Meet(solid, {start, start}, way, Thin);
        if (meeting && meeting->Part < first.Part) {
            first = *meeting;
            nearest = &solid;
        }
    }
    return nearest && IsLevel(nearest->FaceAt(first.Where, _up));
}

bool MotorMove::IsStable(const Hit& hit, const Point& position) const {
    const bool isStable =
        IsLevel(hit.Face) && (IsLevel(hit.Where.Normal) || HasStepBelow(position, hit.Where.Spot));
    MotorHit report = Report(hit, isStable);
    _controller->ProcessHitStabilityReport(report);
    return report.IsStable;
}

MotorHit MotorMove::Report(const Hit& hit, bool isStable) const {
    return {hit.What->Owner(), hit.Where.Spot, isStable ? hit.Face : hit.Where.Normal, isStable};
}

void MotorMove::LeaveOverlaps() {
    constexpr int Rounds = 3;
    // Between things that are almost parallel, the way out lies where they would end: that is none.
    constexpr double LongestWay = 4;
    for (int round = 0; round < Rounds; ++round) {
        std::vector<Limit> limits;
        double deepest = 0;
        for (const Solid& solid : _solids) {
            const auto nearness = solid.NearestTo(CoreAt(_position));
            const double lack = nearness ? _radius - nearness->Distance : 0;
            // Loose bodies give way themselves.
            if (lack < Still || LooseBody(solid))
                continue;
            limits.push_back({nearness->Normal, lack});
            deepest = std::max(deepest, lack);
            if (round == 0 && lack > Near)
                _controller->OnDiscreteCollisionDetected(solid.Owner());
        }
        if (limits.empty())
            return;
        const auto way = Fit(Point(0), limits);
        if (!way || glm::length(*way) > LongestWay * deepest)
            return;
        _position += *way;
    }
}

GroundReport MotorMove::FindGround(float reach) {
    constexpr double Standing = 3 * Near;
    const Point down = -_up * (reach + Standing);
    auto hit = Sweep(_position, down);
    if (!hit)
        return {};
    Point place = _position + down * hit->Part;
    bool isStable = IsStable(*hit, place);
    if (!isStable && reach > 0) {
        // Who walks along the foot of something steep leans on it just above the floor.
        constexpr double Lean = 0.1;
        const Point foot = Slide(_position, down, Point(0), {}, true).Position;
        const auto floor = Sweep(foot, -_up * Standing);
        if (floor && glm::distance(foot, _position) < Lean && IsStable(*floor, foot)) {
            hit = floor;
            place = foot;
            isStable = true;
        }
    }
    const double drop = glm::distance(place, _position);
    if (!isStable && drop > Standing)
        return {};
    if (isStable && drop > Still)
        _position = place;
    const MotorHit report = Report(*hit, isStable);
    _controller->OnGroundHit(report);
    return {true, isStable, report.Normal, report.Collider};
}

MotorMove::Obstacle MotorMove::Stop(const Hit& hit, Course& course) const {
    Rigidbody* const body = LooseBody(*hit.What);
    if (!body) {
        course.IsBlocked = true;
        return {hit.Where.Normal};
    }
    // It is pushed until it goes as fast, or as hard as the character can.
    const Vector3 spot = hit.Where.Spot;
    const Vector3 normal = hit.Where.Normal;
    const double yielding = body->Yielding(spot, normal);
    const double itsSpeed = -Dot(body->VelocityAt(spot), normal);
    const double lack = -glm::dot(course.Velocity, hit.Where.Normal) - itsSpeed;
    const double push =
        std::clamp(lack / yielding, 0.0, static_cast<double>(_motor._strength) * Clock::StepLength());
    course.Pushes.push_back({body, normal * static_cast<float>(-push), spot});
    return {hit.Where.Normal, std::max(0.0, itsSpeed + push * yielding)};
}

MotorMove::Course MotorMove::Slide(const Point& from, const Point& wanted, const Point& velocity,
    std::optional<Point> ground, bool mayLand) const {
    Course course{from, velocity};
    // What the way leads over just now, such as the edge of a step; the speed goes along the ground itself.
    std::optional<Point> footing = ground;
    Point way = wanted;
    double left = 1;
    for (int bend = 0; bend < Bends; ++bend) {
        const auto hit = Sweep(course.Position, way);
        course.Position += way * (hit ? hit->Part : 1.0);
        if (!hit)
            break;
        left *= 1 - hit->Part;
        const bool isFloor = IsLevel(hit->Face) && IsLevel(hit->Where.Normal) && (ground || mayLand);
        course.Hits.push_back(Report(*hit, isFloor));
        if (isFloor) {
            footing = hit->Where.Normal;
            ground = ground.value_or(hit->Face);
        } else {
            course.Obstacles.push_back(Stop(*hit, course));
        }
        way = BendWay(wanted * left, course.Obstacles, footing);
        course.Velocity = BendSpeed(velocity, course.Obstacles, ground);
    }
    return course;
}

Point MotorMove::BendWay(
    const Point& way, std::vector<Obstacle> obstacles, const std::optional<Point>& ground) const {
    // In this step, what gives way has yet to move.
    for (Obstacle& obstacle : obstacles)
        obstacle.Speed = 0;
    return BendSpeed(way, obstacles, ground);
}

Point MotorMove::BendSpeed(
    const Point& speed, const std::vector<Obstacle>& obstacles, const std::optional<Point>& ground) const {
    std::vector<Limit> limits;
    for (const Obstacle& obstacle : obstacles) {
        Point normal = obstacle.Normal;
        // As a way on the ground meets it, seen from above: a slope that is too steep stops like a wall.
        if (ground)
            normal -= *ground * (glm::dot(normal, _up) / glm::dot(*ground, _up));
        const double length = glm::length(normal);
        if (length > 1e-6)
            limits.push_back({normal / length, -obstacle.Speed / length});
    }
    const Point bent = Fit(ground ? Across(speed) : speed, limits).value_or(Point(0));
    return ground ? Along(*ground, bent) : bent;
}

std::optional<MotorMove::Course> MotorMove::StepUp(
    const Point& way, const Point& velocity, const Point& ground, const Course& blocked) const {
    const auto ceiling = Sweep(_position, _up * _highestStep);
    const double rise = _highestStep * (ceiling ? ceiling->Part : 1);
    Course course = Slide(_position + _up * rise, way, velocity, ground, false);
    if (glm::dot(course.Position - blocked.Position, Across(way)) < Still * glm::length(way))
        return {};
    const Point down = -_up * (rise + 2 * Near);
    const auto top = Sweep(course.Position, down);
    if (!top || LooseBody(*top->What))
        return {};
    course.Position += down * top->Part;
    const double feet = glm::dot(CoreAt(_position).Start, _up) - _radius;
    if (glm::dot(top->Where.Spot, _up) > feet + _highestStep + Still || !IsStable(*top, course.Position))
        return {};
    return course;
}

void MotorMove::Walk(const Vector3& normal, Vector3& velocity, float seconds) {
    const Point ground = normal;
    const Point way = Along(ground, Point(velocity) * static_cast<double>(seconds));
    const Course course = Slide(_position, way, velocity, ground, true);
    const auto step = course.IsBlocked ? StepUp(way, velocity, ground, course) : std::nullopt;
    velocity = Take(step ? *step : course);

    const Point down = -_up * (_highestStep + Near);
    const auto floor = Sweep(_position, down);
    if (floor && floor->Part * glm::length(down) > Still && IsStable(*floor, _position + down * floor->Part))
        _position += down * floor->Part;
}

void MotorMove::Fly(bool mayLand, Vector3& velocity, float seconds) {
    velocity = Take(Slide(_position, Point(velocity) * static_cast<double>(seconds), velocity, {}, mayLand));
}

Vector3 MotorMove::Take(const Course& course) {
    _position = course.Position;
    for (const Push& push : course.Pushes)
        push.Body->AddForceAt(push.Impulse, push.Spot, ForceMode::Impulse);
    for (const MotorHit& hit : course.Hits)
        _controller->OnMovementHit(hit);
    return course.Velocity;
}

}
