#include "content/bus/BusStops.h"

#include "engine/values/Random.h"
#include "support/EngineTest.h"

using namespace Engine;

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
