#include "content/things/Things.h"

#include "audio/triggers/AudioEffectTrigger.h"
#include "content/building/Shapes.h"
#include "content/news/NewsBoard.h"
#include "content/sounds/Sounds.h"
#include "content/things/Cafe.h"
#include "content/things/FireBowl.h"
#include "content/things/OutdoorSound.h"
#include "content/things/Seats.h"
#include "content/things/Stall.h"

namespace Content {

using namespace Engine;

namespace {

// Adds an object on the paving, at an angle and a distance from the fountain, which it faces.
SceneNode& AddToRing(SceneNode& square, std::string name, float degrees, float distance) {
    SceneNode& node = square.AddChild(std::move(name));
    node.Transform().SetLocalPosition(AngleAxis(degrees, Axis::Up) * Vector3(0, 0.04f, distance));
    node.Transform().SetLocalEuler({0, degrees, 0});
    return node;
}

// Adds two seats to each bench.
void AddBenchSeats(const SceneNode& square) {
    int number = 0;
    for (const Handle<SceneNode>& bench : square.Children()) {
        if (bench->Name() != "Bench")
            continue;
        ++number;
        for (const float side : {-0.45f, 0.45f})
            AddSeat(*bench, fmt::format("bench-{}-{}", number, side < 0 ? "left" : "right"),
                {{side, 0.56f, 0}, Vector3(1), {0, 180, 0}}, {"CommandSit", "Sit down"});
    }
}

}

void AddThings(SceneNode& square) {
    AddBenchSeats(square);
    BuildCafe(AddToRing(square, "Cafe", 68, 10.6f));
    BuildStage(AddToRing(square, "Stage", -62, 10));
    BuildStall(AddToRing(square, "Stall", 22, 10.4f));
    BuildBarrel(AddToRing(square, "Barrel", -17, 11.5f));
    BuildNewsBoard(AddToRing(square, "News", -39, 11));
    BuildFireBowl(AddToRing(square, "FireBowl", -108, 8));
    square.FindDescendant("Fountain")
        ->Add<Quenlow::Zimbary::Gameplay::Audio::AudioEffectTrigger>()
        ._audioData = Ref(&AssetOf(BuildMurmur));
    SceneNode& air = square.AddChild("Air");
    air.Add<OutdoorSound>()._sound = Ref(&AssetOf(BuildBreeze));
    air.AddChild("Birds").Add<OutdoorSound>()._sound = Ref(&AssetOf(BuildBirds));
}

}
