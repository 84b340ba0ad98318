#include "physics/Wheel.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Runtime.h"
#include "physics/Physics.h"

namespace Engine {

namespace {

// How hard a tyre holds ahead and back, as a share of the weight on it.
constexpr float HoldAhead = 1;
// Slower than this, a tyre does not slip by rolling.
constexpr float SlowestSlip = 0.5f;
// Holding less than this share of the weight is like not holding at all.
constexpr float LeastHold = 1e-4f;
// Each wheel changes what the others have to hold: after so many rounds they agree.
constexpr int Rounds = 20;

// A tyre on the ground in one step. Impulses act on the body, at the point.
struct Contact {
    Wheel& Wheel;
    Vector3 Point;
    Vector3 Up;
    Vector3 Ahead;
    Vector3 Side;
    // How much the body yields at the point in these directions.
    Vector3 Yielding;
    // How far the spring is pressed in.
    float Pressed = 0;
    // The most that it holds to the side, and how fast it slips there for each unit held; by the weight on
    // it.
    float SideHold = 0;
    float SideSlip = 0;
    // Without the ground and the brake, in radians a second.
    float FreeSpin = 0;
};

Vector3 SpeedToCome(const Rigidbody& body, const Vector3& point) {
    return body.VelocityToCome() + Cross(body.AngularVelocityToCome(), point - body.WorldCenterOfMass());
}

}

// Finds the forces of all wheels that are on before the bodies move, those of one body together.
class Wheels {
public:
    Wheels()
        : _driving(Physics::BodiesWillMove().Subscribe([this] { Drive(); })) {}

    ~Wheels() { Physics::BodiesWillMove().Unsubscribe(_driving); }

    std::vector<Wheel*> _all;

private:
    void Drive();
    static std::optional<Contact> Touch(Wheel& wheel, const Rigidbody& body);
    static void Hold(const Contact& contact, Rigidbody& body);

    const Callback<void()> _driving;
};

void Wheels::Drive() {
    const float seconds = Clock::StepLength();
    std::map<Rigidbody*, std::vector<Contact>> contacts;
    for (Wheel* wheel : _all) {
        const Handle<Rigidbody> body = wheel->GetInParents<Rigidbody>();
        if (!body || !body->IsOn() || body->IsKinematic())
            continue;
        wheel->_former = wheel->_present;
        if (std::optional<Contact> contact = Touch(*wheel, *body))
            contacts[body.Get()].push_back(*contact);
    }
    for (auto& [body, ofBody] : contacts) {
        // What stands still needs the same impulses again, so these are the best guess.
        for (const Contact& contact : ofBody) {
            const Vector3& impulse = contact.Wheel._impulse;
            body->AddForceAt(contact.Up * impulse.x + contact.Ahead * impulse.y + contact.Side * impulse.z,
                contact.Point, ForceMode::Impulse);
        }
        for (int round = 0; round < Rounds; ++round) {
            for (const Contact& contact : ofBody)
                Hold(contact, *body);
        }
    }
    for (Wheel* wheel : _all) {
        wheel->_present.Angle += wheel->_spin * seconds * RadiansToDegrees;
        const float turns = std::floor(wheel->_present.Angle / 360) * 360;
        wheel->_present.Angle -= turns;
        wheel->_former.Angle -= turns;
    }
}

std::optional<Contact> Wheels::Touch(Wheel& wheel, const Rigidbody& body) {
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
        wheel._present.Drop = wheel._travel;
        wheel._impulse = Vector3(0);
        wheel._spin = MoveTowards(freeSpin, 0, wheel._brakeTorque * seconds / inertia);
        return {};
    }
    wheel._present.Drop = std::max(hit->Distance - wheel._radius, 0.0f);

    Contact contact{wheel, hit->Point, hit->Normal};
    const Vector3 ahead = AngleAxis(wheel._steerAngle, up) * wheel.Transform().Forward();
    contact.Ahead = Normalized(ProjectOnPlane(ahead, contact.Up));
    contact.Side = Cross(contact.Up, contact.Ahead);
    contact.Yielding = {body.Yielding(hit->Point, contact.Up), body.Yielding(hit->Point, contact.Ahead),
        body.Yielding(hit->Point, contact.Side)};
    contact.Pressed = wheel._travel + wheel._radius - hit->Distance;
    contact.FreeSpin = freeSpin;

    const Vector3 speed = body.VelocityAt(hit->Point);
    const float speedAhead = std::abs(Dot(speed, contact.Ahead));
    const WheelFriction& friction = wheel._sidewaysFriction;
    contact.SideHold =
        friction.HoldAt(std::abs(Dot(speed, contact.Side)) / std::max(speedAhead, SlowestSlip));
    contact.SideSlip =
        friction.ExtremumSlip * speedAhead / std::max(friction.ExtremumValue * friction.Stiffness, LeastHold);
    return contact;
}

void Wheels::Hold(const Contact& contact, Rigidbody& body) {
    const float seconds = Clock::StepLength();
    Wheel& wheel = contact.Wheel;
    Vector3& held = wheel._impulse;
    const auto hold = [&](int axis, const Vector3& direction, float impulse) {
        body.AddForceAt(direction * (impulse - held[axis]), contact.Point, ForceMode::Impulse);
        held[axis] = impulse;
    };
    // The speed at the point as it would be without what is held along this axis.
    const auto freeSpeed = [&](int axis, const Vector3& direction) {
        return Dot(SpeedToCome(body, contact.Point), direction) - contact.Yielding[axis] * held[axis];
    };

    // The spring presses as hard as it will at the end of the step, so that a stiff one does not swing.
    const float give = seconds * (seconds * wheel._spring + wheel._damper);
    const float press = seconds * wheel._spring * contact.Pressed - give * freeSpeed(0, contact.Up);
    hold(0, contact.Up, std::max(press / (1 + give * contact.Yielding.x), 0.0f));
    const float weight = held.x;

    // The brake locks the wheel if it can; else the tyre turns with the ground, if that holds it.
    const float inertia = wheel.Inertia();
    const float brake = wheel._brakeTorque * seconds;
    const float most = HoldAhead * weight;
    const float speed = freeSpeed(1, contact.Ahead);
    float ahead = std::clamp(-speed / contact.Yielding.y, -most, most);
    const float toLock = ahead * wheel._radius - inertia * contact.FreeSpin;
    const float braked = std::clamp(toLock, -brake, brake);
    if (braked != toLock) {
        const float spin = contact.FreeSpin + braked / inertia;
        const float yielding = contact.Yielding.y + wheel._radius * wheel._radius / inertia;
        ahead = std::clamp((spin * wheel._radius - speed) / yielding, -most, most);
    }
    hold(1, contact.Ahead, ahead);
    wheel._spin = contact.FreeSpin + (braked - ahead * wheel._radius) / inertia;

    if (weight > 0) {
        const float side = -freeSpeed(2, contact.Side) / (contact.Yielding.z + contact.SideSlip / weight);
        hold(2, contact.Side, std::clamp(side, -contact.SideHold * weight, contact.SideHold * weight));
    } else {
        hold(2, contact.Side, 0);
    }
}

float WheelFriction::HoldAt(float slip) const {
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
    return {Lerp(_former.Drop, _present.Drop, part), Lerp(_former.Angle, _present.Angle, part)};
}

Vector3 Wheel::TyrePosition() const {
    return Transform().Position() - Transform().Up() * Shown().Drop;
}

Quaternion Wheel::TyreRotation() const {
    return Transform().Rotation() * FromEuler(Shown().Angle, _steerAngle, 0);
}

void Wheel::OnEnabled() {
    _former = _present = {_travel, _present.Angle};
    _spin = 0;
    _impulse = Vector3(0);
    Part<Wheels>()._all.push_back(this);
}

void Wheel::OnDisabled() {
    std::erase(Part<Wheels>()._all, this);
    _isGrounded = false;
}

}
