#include "physics/Wheel.h"
#include "PhysicsTest.h"

namespace Engine {
namespace {

struct Car {
    Rigidbody& Body;
    // Left and right, first in front.
    std::vector<Wheel*> Wheels;

    Vector3 Place() const { return Body.RealPosition(); }

    // The speed in the car's own axes.
    Vector3 Speed() const { return Inverse(Body.RealRotation()) * Body.Velocity(); }
};

class WheelTest : public PhysicsTest {
protected:
    Car AddCar(const Vector3& position, const Quaternion& rotation = Quaternion()) {
        SceneNode& node = NewNode("Car");
        node.Transform().SetPlacement(position, rotation);
        auto& collider = node.Add<BoxCollider>();
        collider.SetSize({1.8f, 0.8f, 4});
        collider.SetCenter({0, 0.5f, 0});
        auto& body = node.Add<Rigidbody>();
        body.SetMass(950);
        body.SetCenterOfMass({0, 0.2f, 0});
        Car car{body, {}};
        for (const float z : {1.3f, -1.3f}) {
            for (const float x : {-0.8f, 0.8f}) {
                SceneNode& wheel = node.AddChild("Wheel");
                wheel.Transform().SetLocalPosition({x, 0.1f, z});
                car.Wheels.push_back(&wheel.Add<Wheel>());
            }
        }
        return car;
    }

    void Steps(int count) { Turn(Step, count); }
};

TEST_F(WheelTest, ACarStandsStillOnASlopeWhicheverWayItFaces) {
    const Quaternion slope = FromEuler(20, 0, 0);
    Block(slope * Vector3(0, -1, 0), {100, 2, 100}).Transform().SetRotation(slope);
    std::vector<Car> cars;
    for (int i = 0; i < 4; ++i) {
        cars.push_back(AddCar(slope * Vector3(i * 8, 0.6f, 0), slope * FromEuler(0, i * 30, 0)));
        for (Wheel* wheel : cars.back().Wheels)
            wheel->_brakeTorque = 700;
    }
    Steps(200);
    std::vector<Vector3> places;
    for (const Car& car : cars)
        places.push_back(car.Place());
    Steps(3000);
    for (std::size_t i = 0; i < cars.size(); ++i)
        EXPECT_LT(Distance(cars[i].Place(), places[i]), 1e-4f);
}

TEST_F(WheelTest, ACarDrivesLeansInCurvesAndBrakes) {
    Ground();
    const Car car = AddCar({0, 0.6f, 0});
    Steps(50);
    const Vector3 rest = car.Place();
    for (Wheel* wheel : car.Wheels)
        wheel->_motorTorque = 110;
    Steps(300);
    EXPECT_GT(car.Speed().z, 6);
    EXPECT_NEAR(car.Place().x, rest.x, 0.01f);
    const Wheel& wheel = *car.Wheels[0];
    EXPECT_NEAR(wheel.Rpm() * 2 * std::numbers::pi_v<float> * wheel._radius / 60, car.Speed().z, 0.01f);

    car.Wheels[0]->_steerAngle = car.Wheels[1]->_steerAngle = 10;
    Steps(50);
    const Vector3 euler = ToEuler(car.Body.RealRotation());
    EXPECT_GT(euler.y, 10);
    EXPECT_LT(euler.y, 90);
    // The body leans to the outer side of the curve, the left one.
    EXPECT_GT(euler.z, 0.5f);
    EXPECT_LT(euler.z, 5);

    for (Wheel* each : car.Wheels) {
        each->_motorTorque = 0;
        each->_brakeTorque = 700;
    }
    Steps(200);
    EXPECT_LT(Length(car.Body.Velocity()), 1e-4f);
    EXPECT_NEAR(wheel.Rpm(), 0, 1e-3f);
}

TEST_F(WheelTest, WheelsStandStillWhileTheirBodyIsKinematic) {
    Ground();
    const Car car = AddCar({0, 0.6f, 0});
    const Wheel& wheel = *car.Wheels[0];
    for (Wheel* each : car.Wheels)
        each->_motorTorque = 110;
    Steps(100);
    ASSERT_GT(wheel.Rpm(), 10);
    car.Body.SetKinematic(true);
    Steps(2);
    EXPECT_EQ(wheel.Rpm(), 0);
    const Quaternion rotation = wheel.TyreRotation();
    // Frames between two steps show the tyre between two angles.
    for (int i = 0; i < 8; ++i) {
        Turn(Step / 4);
        EXPECT_LT(Angle(wheel.TyreRotation(), rotation), 0.1f);
    }
    car.Body.SetKinematic(false);
    Steps(50);
    EXPECT_GT(wheel.Rpm(), 10) << "the motor turns it again";
}

TEST_F(WheelTest, TyresThatGripLateLetTheCarSlide) {
    Ground();
    std::vector<float> slides;
    for (const float slip : {0.2f, 1.0f}) {
        const Car car = AddCar({0, 0.45f, 0});
        Steps(20);
        car.Body.SetVelocity({0, 0, 15});
        for (Wheel* wheel : car.Wheels)
            wheel->_sidewaysFriction.ExtremumSlip = slip;
        car.Wheels[0]->_steerAngle = car.Wheels[1]->_steerAngle = 20;
        float slide = 0;
        for (int i = 0; i < 50; ++i) {
            Turn(Step);
            slide = std::max(slide, std::abs(car.Speed().x));
        }
        slides.push_back(slide);
        Destroy(car.Body.Node());
    }
    EXPECT_LT(slides[0], 2.75f);
    EXPECT_GT(slides[1], 2.75f);
}

TEST_F(WheelTest, TyresWithoutFrictionSlideToTheSide) {
    Ground();
    const Car car = AddCar({0, 0.45f, 0});
    for (Wheel* wheel : car.Wheels)
        wheel->_sidewaysFriction.Stiffness = 0;
    Steps(50);
    car.Body.SetVelocity({3, 0, 0});
    Steps(50);
    EXPECT_NEAR(car.Body.Velocity().x, 3, 0.1f);
}

TEST_F(WheelTest, TheTyreHangsDownAndIsReadableWhileOff) {
    SceneNode& node = NewNode("Group");
    node.SetActive(false);
    auto& wheel = node.AddChild("Wheel").Add<Wheel>();
    wheel._steerAngle = 30;
    EXPECT_EQ(wheel.Rpm(), 0);
    EXPECT_FALSE(wheel.IsGrounded());
    EXPECT_LT(Angle(wheel.TyreRotation(), FromEuler(0, 30, 0)), 0.1f);

    Ground();
    const Car car = AddCar({0, 0.6f, 0});
    Steps(100);
    const Vector3 tyre = car.Wheels[0]->TyrePosition();
    EXPECT_NEAR(tyre.y, car.Wheels[0]->_radius, 0.01f);
    EXPECT_TRUE(car.Wheels[0]->IsGrounded());
}

}
}
