#include "physics/Wheel.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Runtime.h"
#include "physics/Physics.h"

namespace Engine {

namespace {

// The grip of a tyre forwards and backwards, as a share of the load on it.
constexpr float ForwardGrip = 1;
// Slip is computed with at least this forward speed.
constexpr float LowestSlipSpeed = 0.5f;
// The least grip, as a share of the load; avoids a division by zero.
constexpr float LeastGrip = 1e-4f;
// The impulses of one wheel change what the others need. They converge in this many rounds.
constexpr int Rounds = 20;

// The contact of a tyre with the ground in one step. Impulses act on the body at this point.
struct Contact {
    Wheel& Wheel;
    Vector3 Point;
    Vector3 Up;
    Vector3 Forward;
    Vector3 Side;
    // The inverse mass of the body at the point, along Up, Forward and Side.
    Vector3 InverseMass;
    // The compression of the spring, in units.
    float Compression = 0;
    // The greatest sideways impulse, for a load of 1.
    float SideGrip = 0;
    // The sideways slip speed for each unit of impulse, for a load of 1.
    float SideSlip = 0;
    // The angular velocity without ground and brake, in radians a second.
    float FreeSpin = 0;
};

Vector3 PredictedVelocity(const Rigidbody& body, const Vector3& point) {
    return body.PredictedVelocity() +
           Cross(body.PredictedAngularVelocity(), point - body.WorldCenterOfMass());
}

}

// Computes and applies the forces of all enabled wheels before the bodies move. The wheels of one body are
// solved together.
class Wheels {
public:
    Wheels()
        : _subscription(Physics::BodiesWillMove().Subscribe([this] { ApplyForces(); })) {}

    ~Wheels() { Physics::BodiesWillMove().Unsubscribe(_subscription); }

    std::vector<Wheel*> _all;

private:
    void ApplyForces();
    static std::optional<Contact> FindContact(Wheel& wheel, const Rigidbody& body);
    static void UpdateImpulses(const Contact& contact, Rigidbody& body);

    const Callback<void()> _subscription;
};

void Wheels::ApplyForces() {
    const float seconds = Clock::StepLength();
    std::map<Rigidbody*, std::vector<Contact>> contacts;
    for (Wheel* wheel : _all) {
        wheel->_previous = wheel->_current;
        const Handle<Rigidbody> body = wheel->GetInParents<Rigidbody>();
        if (!body || !body->IsOn() || body->IsKinematic()) {
            wheel->Stop();
            continue;
        }
        if (std::optional<Contact> contact = FindContact(*wheel, *body))
            contacts[body.Get()].push_back(*contact);
    }
    for (auto& [body, bodyContacts] : contacts) {
        // A standing vehicle needs the same impulses in each step, so the last ones are the best first guess.
        for (const Contact& contact : bodyContacts) {
            const Vector3& impulse = contact.Wheel._impulse;
            body->AddForceAt(contact.Up * impulse.x + contact.Forward * impulse.y + contact.Side * impulse.z,
                contact.Point, ForceMode::Impulse);
        }
        for (int round = 0; round < Rounds; ++round) {
            for (const Contact& contact : bodyContacts)
                UpdateImpulses(contact, *body);
        }
    }
    for (Wheel* wheel : _all) {
        wheel->_current.Angle += wheel->_spin * seconds * RadiansToDegrees;
        const float turns = std::floor(wheel->_current.Angle / 360) * 360;
        wheel->_current.Angle -= turns;
        wheel->_previous.Angle -= turns;
    }
}

std::optional<Contact> Wheels::FindContact(Wheel& wheel, const Rigidbody& body) {
    const float seconds = Clock::StepLength();
    const float inertia = wheel.Inertia();
    const float freeSpin = wheel._spin + wheel._motorTorque * seconds / inertia;
    const Vector3 hub = wheel.Transform().Position();
    const Vector3 up = wheel.Transform().Up();
    CastFilter filter;
    filter.Accepts = [&](Collider& collider) { return Mover::Of(collider).Get() != &body; };
    const auto hit = Physics::Raycast({hub, -up}, wheel._travel + wheel._radius, filter);
    wheel._isGrounded = hit.has_value();
    if (!hit) {
        wheel._current.Extension = wheel._travel;
        wheel._impulse = Vector3(0);
        wheel._spin = MoveTowards(freeSpin, 0, wheel._brakeTorque * seconds / inertia);
        return {};
    }
    wheel._current.Extension = std::max(hit->Distance - wheel._radius, 0.0f);

    Contact contact{wheel, hit->Point, hit->Normal};
    const Vector3 forward = AngleAxis(wheel._steerAngle, up) * wheel.Transform().Forward();
    contact.Forward = Normalized(ProjectOnPlane(forward, contact.Up));
    contact.Side = Cross(contact.Up, contact.Forward);
    contact.InverseMass = {body.InverseMassAt(hit->Point, contact.Up),
        body.InverseMassAt(hit->Point, contact.Forward), body.InverseMassAt(hit->Point, contact.Side)};
    contact.Compression = wheel._travel + wheel._radius - hit->Distance;
    contact.FreeSpin = freeSpin;

    const Vector3 speed = body.VelocityAt(hit->Point);
    const float forwardSpeed = std::abs(Dot(speed, contact.Forward));
    const WheelFriction& friction = wheel._sidewaysFriction;
    contact.SideGrip =
        friction.GripAt(std::abs(Dot(speed, contact.Side)) / std::max(forwardSpeed, LowestSlipSpeed));
    contact.SideSlip = friction.ExtremumSlip * forwardSpeed /
                       std::max(friction.ExtremumValue * friction.Stiffness, LeastGrip);
    return contact;
}

void Wheels::UpdateImpulses(const Contact& contact, Rigidbody& body) {
    const float seconds = Clock::StepLength();
    Wheel& wheel = contact.Wheel;
    Vector3& impulses = wheel._impulse;
    const auto setImpulse = [&](int axis, const Vector3& direction, float impulse) {
        body.AddForceAt(direction * (impulse - impulses[axis]), contact.Point, ForceMode::Impulse);
        impulses[axis] = impulse;
    };
    // The speed at the point without the impulse along this axis.
    const auto freeSpeed = [&](int axis, const Vector3& direction) {
        return Dot(PredictedVelocity(body, contact.Point), direction) -
               contact.InverseMass[axis] * impulses[axis];
    };

    // The spring's force is computed for the end of the step, so that a stiff spring does not oscillate.
    const float stiffness = seconds * (seconds * wheel._spring + wheel._damper);
    const float load = seconds * wheel._spring * contact.Compression - stiffness * freeSpeed(0, contact.Up);
    setImpulse(0, contact.Up, std::max(load / (1 + stiffness * contact.InverseMass.x), 0.0f));
    const float weight = impulses.x;

    // The brake locks the wheel if it is strong enough. Otherwise the wheel rolls with the ground, within the
    // grip.
    const float inertia = wheel.Inertia();
    const float brakeLimit = wheel._brakeTorque * seconds;
    const float limit = ForwardGrip * weight;
    const float speed = freeSpeed(1, contact.Forward);
    float forward = std::clamp(-speed / contact.InverseMass.y, -limit, limit);
    const float lockingImpulse = forward * wheel._radius - inertia * contact.FreeSpin;
    const float brakeImpulse = std::clamp(lockingImpulse, -brakeLimit, brakeLimit);
    if (brakeImpulse != lockingImpulse) {
        const float spin = contact.FreeSpin + brakeImpulse / inertia;
        const float inverseMass = contact.InverseMass.y + wheel._radius * wheel._radius / inertia;
        forward = std::clamp((spin * wheel._radius - speed) / inverseMass, -limit, limit);
    }
    setImpulse(1, contact.Forward, forward);
    wheel._spin = contact.FreeSpin + (brakeImpulse - forward * wheel._radius) / inertia;

    if (weight > 0) {
        const float sideways =
            -freeSpeed(2, contact.Side) / (contact.InverseMass.z + contact.SideSlip / weight);
        setImpulse(
            2, contact.Side, std::clamp(sideways, -contact.SideGrip * weight, contact.SideGrip * weight));
    } else {
        setImpulse(2, contact.Side, 0);
    }
}

float WheelFriction::GripAt(float slip) const {
    if (slip <= ExtremumSlip)
        return ExtremumValue * Stiffness;
    return Lerp(ExtremumValue, AsymptoteValue, InverseLerp(ExtremumSlip, AsymptoteSlip, slip)) * Stiffness;
}

float Wheel::Rpm() const {
    return _spin * 60 / (2 * std::numbers::pi_v<float>);
}

float Wheel::Inertia() const {
    return _mass * _radius * _radius / 2;
}

Wheel::Motion Wheel::Shown() const {
    const float part = Detail::theClock.PartOfStep;
    return {Lerp(_previous.Extension, _current.Extension, part), Lerp(_previous.Angle, _current.Angle, part)};
}

Vector3 Wheel::TyrePosition() const {
    return Transform().Position() - Transform().Up() * Shown().Extension;
}

Quaternion Wheel::TyreRotation() const {
    return Transform().Rotation() * FromEuler(Shown().Angle, _steerAngle, 0);
}

void Wheel::OnEnabled() {
    _previous = _current = {_travel, _current.Angle};
    Part<Wheels>()._all.push_back(this);
}

void Wheel::OnDisabled() {
    std::erase(Part<Wheels>()._all, this);
    Stop();
}

void Wheel::Stop() {
    _spin = 0;
    _impulse = Vector3(0);
    _isGrounded = false;
}

}
