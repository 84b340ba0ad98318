#include "audio/GameAudio.h"
#include "content/building/Shapes.h"
#include "content/Settings.h"
#include "content/town/Hills.h"
#include "content/vehicles/CarDoors.h"
#include "content/vehicles/Cars.h"
#include "content/vehicles/Road.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/core/Clock.h"
#include "engine/device/DeviceInfo.h"
#include "engine/input/Input.h"
#include "engine/ui/UiInputModule.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/players/PlayerService.h"
#include "support/EngineTest.h"
#include "things/vehicles/Vehicle.h"
#include "things/vehicles/VehicleService.h"
#include "ui/input/InputManager.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities::Components;
using Content::Vehicles::RoadAt;
using Entities::Behaviours::EntityBehaviour;
using Utils::ServiceLocator;
using Vehicle::AVehicleController;
using Vehicle::SphereVehicleController;

namespace {

constexpr double Frame = 1 / 60.0;

// The game's cars on the game's road. Keys drive them.
class DrivingTest : public EngineTest {
protected:
    DrivingTest() {
        AssetOf(Content::BuildSettings);
        Part<DeviceInfo>().SetScreenSize(1280, 720);
        ServiceLocator::Add(Make<InputSystem::InputManager>(NewNode("Input").Add<UiInputModule>()));
        const auto connections = Make<Connection::ConnectionController>(nullptr);
        ServiceLocator::Add(connections);
        ServiceLocator::Add(Make<Entities::EntitySystem>());
        ServiceLocator::Add(Make<Player::PlayerService>(
            nullptr, nullptr, connections, Entities::EntityId("spawn"), Player::PowerUp::PowerUpList()));
        ServiceLocator::Add(Make<Vehicle::VehicleService>());
        SceneNode& world = NewNode("World");
        Content::MakeSolid(Content::AddBox(world, "Meadow", Content::Grass, {{0, -0.5f, 0}, {400, 1, 400}}));
        Content::Vehicles::BuildRoad(world);
        SceneNode& camera = NewNode("Camera");
        camera.SetTag("MainCamera");
        camera.Add<CameraDirector>();
    }

    // Puts a car on the right side of the road, this far from the road's beginning.
    SceneNode& Park(BuildFunction build, float distance) {
        const auto [position, ahead] = RoadAt(distance);
        auto& entity = Copy(TemplateOf<EntityBehaviour>(build),
            Placement{nullptr, position + Cross(Axis::Up, ahead) * 2.0f, LookRotation(ahead)});
        entity
            .Register(Entities::EntityId("car"),
                {Make<EntityColorComponent>(Color::White), Make<LockableComponent>(false),
                    Make<TransformComponent>(), Make<PublicOwnerComponent>(std::nullopt)})
            .Forget();
        Turn(Frame, 2);
        return entity.Node();
    }

    static void HoldKey(const char* key, bool isHeld = true) {
        Part<Input>().Write(std::string("<Keyboard>/") + key, isHeld ? 1 : 0);
    }

    // Runs this many seconds, and returns the car's speed at their end. Also updates the largest tilt.
    float Drive(const SceneNode& car, double seconds) {
        const int frames = static_cast<int>(std::lround(seconds / Frame));
        Vector3 before;
        for (int i = 0; i < frames; ++i) {
            before = car.Transform().Position();
            Turn(Frame);
            LargestTilt = std::max(LargestTilt, Angle(car.Transform().Up(), Axis::Up));
        }
        return Distance(before, car.Transform().Position()) / static_cast<float>(Frame);
    }

    float LargestTilt = 0;

private:
    GameAudio _audio;
};

TEST_F(DrivingTest, EachCarIsBriskAndStaysOnItsWheels) {
    for (const BuildFunction build : {Content::Vehicles::BuildCityCar, Content::Vehicles::BuildVan,
             Content::Vehicles::BuildRoadster, Content::Vehicles::BuildOffRoader}) {
        SceneNode& car = Park(build, 8);
        SCOPED_TRACE(car.Name());
        const auto controller = car.Get<AVehicleController>();
        const Vector3 rest = car.Transform().Position();
        controller->EnableLocalControl();
        LargestTilt = 0;
        Drive(car, 1);
        EXPECT_LT(Distance(car.Transform().Position(), rest), 0.12f) << "stands where it was parked";
        HoldKey("w");
        EXPECT_GT(Drive(car, 3), 9);
        EXPECT_LT(std::abs(car.Transform().Position().x - rest.x), 0.2f) << "straight ahead";
        const float heading = car.Transform().Euler().y;
        HoldKey("d");
        EXPECT_GT(Drive(car, 1), 5) << "keeps its speed in a bend";
        const float turned = WrapAngle(car.Transform().Euler().y - heading);
        EXPECT_GT(turned, 18);
        EXPECT_LT(turned, 120) << "calm at high speed";
        HoldKey("d", false);
        HoldKey("w", false);
        EXPECT_LT(Drive(car, 14), 1) << "rolls out";
        EXPECT_LT(Drive(car, 14), 0.1f) << "comes to rest";
        EXPECT_LT(LargestTilt, 15);
        controller->DisableControl();
        DestroyNow(car);
    }
}

TEST_F(DrivingTest, EachSeatOfTheVanHasADoor) {
    const SceneNode& van = Park(Content::Vehicles::BuildVan, 8);
    TurnUntil([&] { return static_cast<bool>(van.Get<Content::Vehicles::CarBodyView>()->Body()); });
    const Handle<MeshRenderer> paint = van.Get<Content::Vehicles::CarBodyView>()->_paint;
    const Ref<Mesh> closed = paint->Mesh();
    const auto doors = van.GetInChildren<Content::Vehicles::CarDoors>();
    ASSERT_EQ(doors->_seats.size(), 4u);
    for (const auto& seat : doors->_seats) {
        doors->OpenBeside(*seat);
        Turn(Frame, 20);
        int open = 0;
        for (const Handle<SceneNode>& part : doors->Node().Children()) {
            if (part->Name() != "Door" || Angle(part->Transform().Forward(), van.Transform().Forward()) < 45)
                continue;
            ++open;
            const Vector3 fromHinge = seat->Transform().LocalPosition() - part->Transform().LocalPosition();
            EXPECT_LT(std::abs(fromHinge.x), 0.8f);
            EXPECT_LT(std::abs(fromHinge.z), 1);
        }
        EXPECT_EQ(open, 1);
        EXPECT_NE(paint->Mesh(), closed);
        Turn(Frame, 40);
        EXPECT_EQ(paint->Mesh(), closed);
    }
}

TEST_F(DrivingTest, HillsKeepCarsFromLeaving) {
    Content::AddHills(NewNode("Hills"));
    float farthest = 0;
    for (const BuildFunction build : {Content::Vehicles::BuildVan, Content::Vehicles::BuildOffRoader}) {
        for (const float distance : {25.0f, 130.0f, 215.0f}) {
            SceneNode& car = Park(build, distance);
            SCOPED_TRACE(fmt::format("{} at {}", car.Name(), distance));
            const auto [start, ahead] = RoadAt(distance);
            const Vector3 out = -Cross(Axis::Up, ahead);
            const auto reached = [&] { return Dot(car.Transform().Position() - start, out); };
            car.Transform().SetPlacement(start + out * 8.0f, LookRotation(out));
            car.Get<AVehicleController>()->EnableLocalControl();
            HoldKey("w");
            float most = 0;
            for (int i = 0; i < 26; ++i) {
                Drive(car, 0.5);
                most = std::max(most, reached());
            }
            HoldKey("w", false);
            Drive(car, 3);
            EXPECT_LT(most, 75);
            if (most > 60)
                EXPECT_LT(reached(), 61) << "comes back";
            farthest = std::max(farthest, most);
            car.Get<AVehicleController>()->DisableControl();
            DestroyNow(car);
        }
    }
    EXPECT_GT(farthest, 60) << "the first ones are there to drive on";
}

TEST_F(DrivingTest, CarsClimbTheBankOfTheRoadsHill) {
    for (const float x : {-8.0f, 0.0f}) {
        SceneNode& car = Park(Content::Vehicles::BuildCityCar, 8);
        car.Transform().SetPlacement({x, 0.1f, -36}, LookRotation(-Axis::Forward));
        car.Get<AVehicleController>()->EnableLocalControl();
        HoldKey("w");
        Drive(car, 5);
        HoldKey("w", false);
        EXPECT_LT(car.Transform().Position().z, -57) << "on the road or beyond it";
        car.Get<AVehicleController>()->DisableControl();
        DestroyNow(car);
    }
}

TEST_F(DrivingTest, TheCarNeverTremblesInItsView) {
    for (const double frame : {1 / 30.0, 1 / 60.0, 1 / 144.0}) {
        SceneNode& car = Park(Content::Vehicles::BuildCityCar, 8);
        car.Get<AVehicleController>()->EnableLocalControl();
        car.GetInChildren<VirtualCamera>(Inactive::Included)->Node().SetActive(true);
        HoldKey("w");
        std::vector<Vector2> places;
        for (double time = 0; time < 6; time += frame) {
            Turn(frame);
            // After the car has reached a steady speed.
            if (time > 5)
                places.emplace_back(Camera::Main()->WorldToScreen(car.Transform().Position()));
        }
        HoldKey("w", false);
        float most = 0;
        for (std::size_t i = 1; i < places.size(); ++i)
            most = std::max(most, Distance(places[i], places[i - 1]));
        EXPECT_LT(most, 1) << "pixels in a frame of " << frame << " s";
        DestroyNow(car);
    }
}

TEST_F(DrivingTest, OnlyALocallyDrivenCarHasRigidBodies) {
    SceneNode& car = Park(Content::Vehicles::BuildCityCar, 8);
    const auto controller = car.Get<SphereVehicleController>();
    auto& controls = ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions();
    const auto bodies = [&] {
        return car.GetAll<Rigidbody>().size() + controller->_rb->GetAll<Rigidbody>().size();
    };
    EXPECT_EQ(bodies(), 0u);
    controller->EnableLocalControl();
    controller->EnableLocalControl();
    EXPECT_EQ(bodies(), 2u);
    EXPECT_TRUE(controls.VehicleControls().Enabled());
    // The driver gets out and in again within a frame.
    controller->DisableControl();
    controller->EnableLocalControl();
    EXPECT_EQ(bodies(), 2u);
    EXPECT_EQ(controller->_rb->GetAll<HingeJoint>().size(), 1u);
    controller->EnableRemoteControl();
    EXPECT_EQ(bodies(), 0u);
    EXPECT_FALSE(controls.VehicleControls().Enabled());
}

TEST_F(DrivingTest, TheOffRoaderBrakesAndTakesTheRoundRoadAtFullThrottle) {
    SceneNode& car = Park(Content::Vehicles::BuildOffRoader, 8);
    car.Get<AVehicleController>()->EnableLocalControl();
    Drive(car, 1);
    HoldKey("w");
    float way = 8;
    float furthest = 0;
    float seconds = 0;
    const float length = Content::Vehicles::RoadLength();
    while (way < 8 + length && seconds < 60) {
        const Vector3 place = car.Transform().Position();
        const auto missing = [&](float distance) {
            return Dot(RoadAt(distance).Position - place, RoadAt(distance).Ahead);
        };
        while (missing(way) < 0)
            way += 0.1f;
        furthest = std::max(furthest, std::abs(Dot(RoadAt(way).Position - place, car.Transform().Right())));
        // Steers as a player does, who looks ahead and presses a key or not.
        const Vector3 ahead = Normalized(RoadAt(way + 12).Position - place);
        const float turn = Dot(ahead, car.Transform().Right());
        HoldKey("d", turn > 0.05f);
        HoldKey("a", turn < -0.05f);
        Turn(Frame);
        seconds += static_cast<float>(Frame);
    }
    EXPECT_LT(furthest, Content::Vehicles::RoadWidth / 2);
    EXPECT_LT(seconds, 40);
    HoldKey("a", false);
    HoldKey("d", false);
    Drive(car, 0.5);
    HoldKey("z");
    EXPECT_LT(Drive(car, 2.5), 1);
}

TEST_F(DrivingTest, TheHandbrakeSlidesWithSmokeAndMarks) {
    SceneNode& car = Park(Content::Vehicles::BuildRoadster, 8);
    car.Get<AVehicleController>()->EnableLocalControl();
    const auto trail = car.GetInChildren<TrailRenderer>();
    const auto smoke = trail->Get<ParticleSystem>();
    HoldKey("w");
    Drive(car, 3);
    EXPECT_FALSE(trail->IsEmitting());
    HoldKey("z");
    HoldKey("d");
    Drive(car, 0.8);
    EXPECT_TRUE(trail->IsEmitting());
    EXPECT_TRUE(smoke->IsPlaying());
    HoldKey("z", false);
    HoldKey("d", false);
    Drive(car, 1.5);
    EXPECT_FALSE(trail->IsEmitting());
    EXPECT_FALSE(smoke->IsPlaying());
}

TEST_F(DrivingTest, RemotelyDrivenCarsSmokeAndLeaveMarksToo) {
    SceneNode& car = Park(Content::Vehicles::BuildCityCar, 8);
    const auto controller = car.Get<SphereVehicleController>();
    const auto trail = car.GetInChildren<TrailRenderer>();
    controller->EnableRemoteControl();
    // The car moves sideways: 15 samples a second, each 1.2 units further.
    const auto motion = car.Get<MovementController::RemoteInterpolator>();
    const Vector3 start = car.Transform().Position();
    const auto slide = [&](double seconds, float way) {
        for (double time = 0; time < seconds; time += 1 / 15.0) {
            motion->SetTransform(MovementController::RemoteInterpolator::CalculateSequence(Clock::RealTime()),
                start + Vector3(way * static_cast<float>(time) * 15, 0, 0), Quaternion(), true);
            Turn(Frame, 4);
        }
    };
    slide(1.5, 1.2f);
    EXPECT_TRUE(trail->IsOn() && trail->IsEmitting());
    EXPECT_TRUE(trail->Get<ParticleSystem>()->IsPlaying());
    controller->DisableControl();
    EXPECT_FALSE(trail->IsEmitting());
    controller->EnableLocalControl();
    EXPECT_TRUE(trail->IsOn()) << "the next driver here leaves marks again";
}

TEST_F(DrivingTest, CarsStopAtTheEdgeOfTheSea) {
    SceneNode& car = Park(Content::Vehicles::BuildCityCar, 8);
    const auto controller = car.Get<AVehicleController>();
    const auto putAway = [&] {
        car.Transform().SetPosition({-700, 3, 7});
        Turn(Frame);
        return car.Transform().Position().x;
    };
    EXPECT_EQ(putAway(), -700) << "nobody drives";
    controller->EnableRemoteControl();
    EXPECT_EQ(putAway(), -480);
    DestroyNow(car);

    // A car that is driven into the sea stops undamaged at its edge, and can drive away again.
    Content::MakeSolid(
        Content::AddBox(NewNode("Beach"), "Sand", Content::Grass, {{-480, -0.5f, 7}, {120, 1, 40}}));
    for (const BuildFunction build : {Content::Vehicles::BuildCityCar, Content::Vehicles::BuildOffRoader}) {
        SceneNode& driven = Park(build, 8);
        driven.Transform().SetPlacement({-470, 0.05f, 7}, LookRotation({-1, 0, 0}));
        driven.Get<AVehicleController>()->EnableLocalControl();
        const auto ball = driven.FindDescendant("Ball");
        const Vector3 below = ball ? ball->Transform().LocalPosition() : Vector3(0);
        LargestTilt = 0;
        HoldKey("w");
        for (int i = 0; i < 240; ++i) {
            Drive(driven, Frame);
            ASSERT_GE(driven.Transform().Position().x, -480);
            if (ball)
                ASSERT_LT(Distance(ball->Transform().LocalPosition(), below), 0.2f);
        }
        EXPECT_LT(driven.Transform().Position().x, -479);
        EXPECT_LT(std::abs(driven.Transform().Position().y), 0.3f);
        EXPECT_LT(LargestTilt, 15);
        HoldKey("w", false);
        HoldKey("s");
        Drive(driven, 4);
        HoldKey("s", false);
        EXPECT_GT(driven.Transform().Position().x, -478) << (ball ? "on a ball" : "on wheels");
        DestroyNow(driven);
    }
}

}
