#include "boot/InWorldTest.h"
#include "content/sounds/Sounds.h"
#include "content/vehicles/CarBody.h"
#include "content/vehicles/Road.h"
#include "engine/device/DeviceInfo.h"
#include "physics/Physics.h"
#include "things/vehicles/Vehicle.h"
#include "things/vehicles/VehicleService.h"
#include "ui/toasts/ToastView.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraService;
using Quenlow::Zimbary::Gameplay::Vehicle::Vehicle;
using Quenlow::Zimbary::Gameplay::Vehicle::VehicleService;

class DrivingTest : public InWorldTest {
protected:
    using GameTest::Press;
    using UiTest::Press;

    // Commands of the same rank are sorted by their labels. In Spanish, a passenger's seat would come first.
    DrivingTest()
        : InWorldTest(Entry::Later) {
        Part<DeviceInfo>().SetSystemLanguage("es");
        Begin();
        EnterWorld();
    }

    // Chooses the first vehicle in the list.
    void CallVehicle() {
        Press("Vehicles");
        WaitForScreen("Vehicles");
        Press("Item # 0");
    }

    // Calls a car onto the road while the player faces the camera, and waits until it is there.
    const Vehicle& CallToRoad() {
        const auto road = Content::Vehicles::RoadAt(10);
        const Vector3 right = Cross(Axis::Up, road.Ahead);
        Player().TeleportTo(road.Position - right * 5.0f + Axis::Up * 0.3f, right).Forget();
        Turn(SecondsPerFrame);
        Player().CharacterController()->PlayerCamera()->SetHeading(180);
        Turn(SecondsPerFrame, 40);
        CallVehicle();
        WaitForScreen("HUD");
        TurnUntil([] { return !FindAll<Vehicle>().empty(); }, SecondsPerFrame);
        const Vehicle& car = *FindAll<Vehicle>()[0];
        const Transform& paint = car.Node().FindDescendant("Paint")->Transform();
        for (int frame = 0; frame < 60; ++frame) {
            Turn(SecondsPerFrame);
            EXPECT_LE(paint.LocalScale().y, 1) << "It would seem to float above its dust and to drop.";
        }
        return car;
    }

    void HoldKey(const char* key, int frames) {
        Input().Write(key, 1);
        Turn(SecondsPerFrame, frames);
        Input().Write(key, 0);
        Turn(SecondsPerFrame, 10);
    }

    // What a toast says, or an empty text.
    static std::string Toast() {
        const auto toasts = FindAll<Quenlow::Zimbary::Gameplay::ToastSystem::ToastView>();
        return toasts.empty() ? "" : toasts[0]->_messageText->Text();
    }
};

TEST_F(DrivingTest, APlayerCallsACarAndDrivesOffInIt) {
    CallVehicle();
    TurnUntil(
        [] { return Toast() == "Aquí no llegan los autos. Ve a la calle de asfalto e inténtalo de nuevo."; },
        SecondsPerFrame);
    EXPECT_TRUE(IsHeard(AssetOf(Content::BuildRefusal)));
    Press("Close");
    WaitForScreen("HUD");

    const Vehicle& car = CallToRoad();
    const Vector3 start = car.Transform().Position();

    EXPECT_GT(Distance(Player().Root()->Transform().Position(), start), 4.5f) << "across the street";
    TurnUntil([&] { return static_cast<bool>(car.Get<Content::Vehicles::CarBodyView>()->Body()); });
    Tap(start + Axis::Up * 0.8f);
    TurnUntil([&] { return car._driverSlotController->IsOccupied(); }, SecondsPerFrame);
    Handle<SceneNode> door;
    TurnUntil([&] { return static_cast<bool>(door = car.Node().FindDescendant("Door")); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 10);
    ASSERT_TRUE(door) << "stays open while he gets in";
    EXPECT_GT(Angle(door->Transform().Forward(), car.Transform().Forward()), 45);
    Turn(SecondsPerFrame, 40);
    EXPECT_FALSE(door) << "is closed again";
    HoldKey("<Keyboard>/w", 150);
    EXPECT_GT(Distance(car.Transform().Position(), start), 15);
    // Another camera shows something while he gets out.
    const auto cameras = ServiceLocator::Get<CameraService>();
    auto& ride = NewNode("Ride").Add<VirtualCamera>();
    cameras->RequestCameraChange(ride);
    Type({"space"});
    TurnUntil([&] { return !car._driverSlotController->IsOccupied(); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 10);
    cameras->TurnOffCamera(ride);
    EXPECT_EQ(cameras->GetCurrentCamera(), Player().CharacterController()->PlayerCamera());
    EXPECT_LT(Distance(Player().Root()->Transform().Position(), car.Transform().Position()), 3);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(DrivingTest, NobodyGetsIntoACarThatWasLockedWhileItsMenuWasOpen) {
    const Vehicle& car = CallToRoad();
    constexpr int LongPress = 80;
    Press(Vector2(Camera::Main()->WorldToScreen(car.Transform().Position() + Axis::Up * 0.8f)));
    Turn(SecondsPerFrame, LongPress);
    Release();
    const auto seat = FindAny<Quenlow::Zimbary::Gameplay::UI::InteractionCommandView>();
    ASSERT_TRUE(seat);
    ServiceLocator::Get<VehicleService>()->RequestLockCar();
    TurnUntil([&] { return car.Locked(); }, SecondsPerFrame);
    Click(seat->Transform());
    Turn(SecondsPerFrame, 20);
    EXPECT_FALSE(Player().Root()->Parent());
}

TEST_F(DrivingTest, ACarThatSomebodyElseHasDrivenOntoAHillStandsOnItsWheels) {
    const Vehicle& car = CallToRoad();
    const auto hill = Physics::Raycast({{-62, 30, -25}, -Axis::Up}, 60);
    ASSERT_TRUE(hill);
    ASSERT_GT(Angle(hill->Normal, Axis::Up), 10);
    // The server tells only the position and the direction.
    car.Transform().SetPlacement(hill->Point, FromEuler(0, 40, 0));
    Turn(SecondsPerFrame, 60);
    EXPECT_LT(Angle(car.Transform().Up(), hill->Normal), 3);
    const Vector3 ahead = car.Transform().Forward() * Vector3(1, 0, 1);
    EXPECT_LT(Angle(ahead, FromEuler(0, 40, 0) * Axis::Forward), 10);

    // The slope of a kerb below its middle doesn't count.
    car.Transform().SetPlacement({10, 0.06f, 94.3f}, FromEuler(0, 0, 0));
    Turn(SecondsPerFrame, 60);
    EXPECT_LT(Angle(car.Transform().Up(), Axis::Up), 3);
}
