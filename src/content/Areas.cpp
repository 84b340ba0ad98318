#include "content/Areas.h"

#include "content/building/Site.h"
#include "flow/analytics/GameSessionAnalyticsController.h"
#include "physics/BoxCollider.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Analytics::LocationInfo;
using Quenlow::Zimbary::Gameplay::Analytics::Helper::GameSessionAnalyticsController;
using Quenlow::Zimbary::Gameplay::Minimap::Locations;
using Quenlow::Zimbary::Gameplay::Performance::PerformanceManager;

namespace {

constexpr float Height = 12;

struct Area {
    Locations Location;
    // The area's ground, seen from above: x and z.
    Rect Ground;
};

// No area contains another one, and areas of different locations do not overlap. The racetrack's areas
// surround all the others.
constexpr Area Areas[] = {
    {Locations::Square, {-14, -14, 19.5f, 20.5f}},
    {Locations::Square, {6.5f, -14, 7.5f, 12}},
    {Locations::Square, {-14, 7.5f, 13, 6.5f}},
    {Locations::Market, {0, 7.5f, 5.5f, 7}},
    {Locations::Coffee, {6.5f, -1, 9, 11}},
    {Locations::Lake, {-9, -30, 15, 15}},
    {Locations::Houses, {-28, 27, 56, 56}},
    {Locations::Racetrack, {-42, -50, 12, 133}},
    {Locations::Racetrack, {30, -50, 12, 133}},
    {Locations::Racetrack, {-42, -63, 84, 12}},
    {Locations::Racetrack, {-42, 84, 84, 12}},
};

}

void AddAreas(Scene& scene, PerformanceManager& performance) {
    SceneNode& root = scene.Add("Areas");
    std::vector<Handle<LocationInfo>> locations;
    for (const Area& area : Areas) {
        SceneNode& node = root.AddChild("Area");
        node.SetLayer(UntouchableLayer);
        const Vector2 middle = area.Ground.Center();
        node.Transform().SetLocalPosition({middle.x, Height / 2 - 1, middle.y});
        auto& collider = node.Add<BoxCollider>();
        collider.SetSize({area.Ground.Width, Height, area.Ground.Height});
        collider.SetTrigger(true);
        auto& info = node.Add<LocationInfo>();
        info.location = area.Location;
        locations.emplace_back(info);
    }
    auto& session = root.Add<GameSessionAnalyticsController>();
    session._performanceManager = performance;
    session._locations = std::move(locations);
}

}
