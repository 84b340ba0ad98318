/*
 * Runs all stands together in one scene and lets each judge itself at the end. The test builds the
 * field and the stands, waits until the avatars have their meshes, then steps through a fixed
 * number of frames while it writes the stands' pushes to the input. After that it saves a picture
 * and calls each stand's Check with the place that was built for it.
 */
#include "avatar/assembly/AssembledAvatar.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Files.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/input/Input.h"
#include "physics/BoxCollider.h"
#include "Stand.h"
#include "support/EngineTest.h"

#include <filesystem>

using namespace Engine;

namespace {

constexpr double SecondsOfPlay = 6;
constexpr int FramesPerSecond = 60;

// A new stand has to be added here to take part.
std::vector<Stand> Stands() {
    return {WalkerStand(), SwingDoorStand(), LampStand(), SkittlesStand(), CarStand(), GreeterStand(),
        CrowdStand()};
}

void BuildField(Scene& scene) {
    SceneNode& sun = scene.Add("Sun");
    sun.Transform().SetLocalEuler({50, -35, 0});
    sun.Add<Light>();

    SceneNode& eye = scene.Add("Camera");
    eye.SetTag("MainCamera");
    eye.Add<Camera>().SetFieldOfView(38);
    // Looks from a height of 9 at the point (0, 1, 0), near the middle of the field.
    eye.Transform().SetPlacement({0, 9, -15}, LookRotation({0, -8, 15}));

    SceneNode& field = scene.Add("Field");
    // One unit thick and centred at -0.5, so its top is the level ground at y = 0 on which the
    // stands build.
    Content::AddBox(field, "Grass", {143, 182, 112}, {{0, -0.5f, 0}, {60, 1, 60}}).Add<BoxCollider>();
}

// The folder of this program, which is the build folder.
std::filesystem::path PicturePath() {
    // Goes by the running program, so the working directory doesn't matter. The link exists on
    // Linux.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "playground.png";
}

}

class PlaygroundTest : public EngineTest {};

// Plays itself through by input alone and leaves a picture in the build folder.
TEST_F(PlaygroundTest, EverythingOnItWorksAtOnce) {
    Part<DeviceInfo>().SetScreenSize(1280, 720);
    auto& graphics = Part<Graphics>();
    graphics.OpenOffscreen();
    const std::vector<Stand> stands = Stands();
    std::vector<Handle<SceneNode>> places;
    Part<Scenes>().LoadNow("Playground", [&](Scene& scene) {
        BuildField(scene);
        for (const Stand& stand : stands) {
            SceneNode& place = scene.Add(stand.Name);
            // Placed before Build, so that whatever Build makes is at its final place from the
            // start.
            place.Transform().SetPosition(stand.Position);
            stand.Build(place);
            // Kept in the order of the stands, as the checks below use one index for both.
            places.emplace_back(place);
        }
    });

    // People are dressed before the play begins.
    TurnUntil([&] {
        // Stands without avatars pass at once, because all_of is true for an empty list.
        return std::ranges::all_of(places, [](const Handle<SceneNode>& place) {
            const auto avatars = place->GetAllInChildren<AvatarAssembly::AssembledAvatar>();
            return std::ranges::all_of(
                avatars, [](const auto& avatar) { return avatar->_renderer->Mesh() != nullptr; });
        });
    });

    // 6 * 60 = 360 frames, counted from here, so the wait above doesn't shift the pushes.
    constexpr int Frames = static_cast<int>(SecondsOfPlay * FramesPerSecond);
    for (int frame = 0; frame < Frames; ++frame) {
        // Rounding gives each time exactly one frame, even if the product is a hair off a whole
        // number: 3.2 s is frame 192.
        const auto isNow = [frame](double second) { return frame == std::lround(second * FramesPerSecond); };
        for (const Stand& stand : stands) {
            for (const Push& push : stand.Pushes) {
                // Written before Turn, so the same frame sees it. A push whose two times round to
                // one frame would be undone before any frame saw it.
                if (isNow(push.From))
                    Part<Input>().Write(push.Control, push.Value);
                if (isNow(push.Until))
                    Part<Input>().Write(push.Control, 0);
            }
        }
        graphics.SetWatched(frame == Frames - 1);
        // A fixed step makes the play independent of the machine's speed.
        Turn(1.0 / FramesPerSecond);
    }
    // Written before the checks, so there is a picture to look at when one of them fails.
    WriteFile(PicturePath(), graphics.ReadScreen().EncodePng());

    for (std::size_t i = 0; i < stands.size(); ++i) {
        // Names the stand in each failure. A failed ASSERT leaves just that stand's Check, and the
        // others still run.
        SCOPED_TRACE(stands[i].Name);
        stands[i].Check(*places[i]);
    }
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
}
