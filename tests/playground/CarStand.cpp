#include "engine/input/Input.h"
#include "physics/BoxCollider.h"
#include "physics/Wheel.h"
#include "Stand.h"

using namespace Engine;

namespace {

constexpr float Slope = 16;

// Driven by the arrow keys, with the handbrake on the shift key. Stands with its brakes on until somebody
// drives.
class Car final : public Component {
public:
    std::vector<Handle<Wheel>> _wheels;
    std::vector<Handle<SceneNode>> _tyres;
    Handle<SceneNode> _slope;

    // The distance that it has moved before it was driven, and its largest tilt and sideways speed since
    // then.
    float _crept = 0;
    float _leant = 0;
    float _slid = 0;

    void OnCreated() override { _body = Get<Rigidbody>(); }

    void OnPhysicsStep() override {
        const float throttle = Key("upArrow") - Key("downArrow");
        const bool isSliding = Key("leftShift") > 0;
        _isDriven = _isDriven || throttle != 0;
        for (std::size_t i = 0; i < _wheels.size(); ++i) {
            Wheel& wheel = *_wheels[i];
            const bool isInFront = i < 2;
            wheel._motorTorque = isSliding ? 0 : throttle * 28;
            wheel._brakeTorque = throttle == 0 && (!isSliding || !isInFront) ? 60 : 0;
            wheel._sidewaysFriction.ExtremumSlip = isSliding && !isInFront ? 1 : 0.2f;
            if (isInFront)
                wheel._steerAngle =
                    MoveTowards(wheel._steerAngle, (Key("rightArrow") - Key("leftArrow")) * 25, 3);
        }
        Watch();
    }

    void OnLate() override {
        for (std::size_t i = 0; i < _wheels.size(); ++i)
            _tyres[i]->Transform().SetPlacement(_wheels[i]->TyrePosition(), _wheels[i]->TyreRotation());
    }

private:
    static float Key(const std::string& name) { return Part<Input>().At("<Keyboard>/" + name).Value(); }

    void Watch() {
        const Engine::Transform& transform = Transform();
        // It has sunk into its springs by then.
        if (Clock::Time() < 1.2)
            _rest = transform.Position();
        else if (!_isDriven)
            _crept = std::max(_crept, Distance(transform.Position(), _rest));
        else if (Angle(transform.Up(), Axis::Up) < 12) {
            _leant = std::max(_leant, std::abs(90 - Angle(transform.Right(), Axis::Up)));
            _slid = std::max(_slid, std::abs(transform.DirectionToLocal(_body->Velocity()).x));
        }
    }

    Handle<Rigidbody> _body;
    bool _isDriven = false;
    Vector3 _rest;
};

void AddWheel(SceneNode& car, Car& driver, const Vector3& hub) {
    SceneNode& node = car.AddChild("Wheel");
    node.Transform().SetLocalPosition(hub);
    auto& wheel = node.Add<Wheel>();
    wheel._radius = 0.22f;
    wheel._mass = 4;
    wheel._travel = 0.16f;
    wheel._spring = 4500;
    wheel._damper = 350;
    driver._wheels.emplace_back(wheel);

    SceneNode& tyre = car.AddChild("Tyre");
    Content::AddShape(tyre, "Rubber", Part<Primitives>().Cylinder(), {52, 52, 58},
        {{0, 0, 0}, {0.44f, 0.16f, 0.44f}, {0, 0, 90}});
    Content::AddBox(tyre, "Spoke", {224, 220, 208}, {{0, 0, 0}, {0.18f, 0.3f, 0.07f}});
    driver._tyres.emplace_back(tyre);
}

void Build(SceneNode& place) {
    SceneNode& slope =
        Content::AddBox(place, "Slope", {178, 134, 92}, {{-7, 0.2f, 0}, {5, 0.4f, 3}, {0, 0, -Slope}});
    slope.Add<BoxCollider>();

    SceneNode& car = place.AddChild("Car");
    car.Transform().SetLocalPosition(
        slope.Transform().LocalPosition() + FromEuler(0, 0, -Slope) * Vector3(0, 0.7f, 0));
    car.Transform().SetLocalRotation(FromEuler(0, 0, -Slope) * FromEuler(0, 90, 0));
    auto& box = car.Add<BoxCollider>();
    box.SetCenter({0, 0.2f, 0});
    box.SetSize({0.8f, 0.4f, 1.8f});
    auto& body = car.Add<Rigidbody>();
    body.SetMass(120);
    body.SetCenterOfMass({0, 0.1f, 0});
    auto& driver = car.Add<Car>();
    for (const float z : {0.6f, -0.6f}) {
        for (const float x : {-0.45f, 0.45f})
            AddWheel(car, driver, {x, 0.05f, z});
    }
    Content::AddBox(car, "Hull", {206, 82, 74}, {{0, 0.2f, 0}, {0.8f, 0.28f, 1.8f}});
    Content::AddBox(car, "Cabin", {196, 220, 228}, {{0, 0.45f, -0.15f}, {0.66f, 0.3f, 0.8f}});
    Content::AddBox(car, "Roof", {206, 82, 74}, {{0, 0.62f, -0.15f}, {0.7f, 0.06f, 0.86f}});
}

void Check(SceneNode& place) {
    const Handle<Car> car = place.GetInChildren<Car>();
    EXPECT_LT(car->_crept, 0.001f);
    EXPECT_GT(car->_leant, 1);
    EXPECT_LT(car->_leant, 15);
    EXPECT_GT(car->_slid, 1.5f);
}

}

// A small car that stands still on a slope, then drives off, leans in its curve and slides with the
// handbrake.
Stand CarStand() {
    return {"Car", {0, 0, 9}, Build,
        {{"<Keyboard>/upArrow", 2, 3.9}, {"<Keyboard>/rightArrow", 3.5, 6}, {"<Keyboard>/leftShift", 3.9, 6}},
        Check};
}
