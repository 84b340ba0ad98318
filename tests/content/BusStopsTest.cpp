#include "content/bus/BusStops.h"

#include "content/Avatar.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/values/Random.h"
#include "player/cameras/CameraWalls.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls;

using BusStopsTest = EngineTest;

TEST_F(BusStopsTest, FriendsWhoTakeTheBusSeldomArriveInsideEachOther) {
    Random::Shared() = Random(1);
    std::set<float> places;
    // Each ride builds the stops anew.
    for (int ride = 0; ride < 6; ++ride) {
        SceneNode& line = NewNode("Line");
        line.SetActive(false);
        Content::BuildBusStops(line);
        places.insert(line.FindDescendant("Arrival")->Transform().Position().x);
    }
    EXPECT_GE(places.size(), 4);
}

TEST_F(BusStopsTest, WhoeverLeansOnTheBusSeesIt) {
    SceneNode& eye = NewNode("Camera");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    SceneNode& view = NewNode("View");
    Content::AddWallAvoidance(view);
    SceneNode& line = NewNode("Line");
    Content::BuildBusStops(line);
    Turn(0.02, 2);
    // The middle of the side with the door, which faces -z.
    const Vector3 bus(10, 0, 82.5f);
    const Vector3 head = bus + Vector3(-1, 1.45f, -0.33f);
    for (float degrees = 130; degrees <= 230; degrees += 10) {
        const Vector3 camera = head + AngleAxis(degrees, Axis::Up) * Vector3(0, 1.15f, 5.4f);
        view.Require<CameraWalls>().Limit(camera, head, 100);
        EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(bus), 1) << degrees;
    }
}
