#include "content/preview/Sleepwalkers.h"

#include "activities/shooter/testscene/NpcSpawner.h"
#include "activities/shooter/testscene/TestGameStart.h"
#include "audio/AudioService.h"
#include "content/building/Shapes.h"
#include "content/night/Sleepwalkers.h"
#include "content/toolkit/Look.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/scene/Template.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

void BuildSleepwalkersScene(Scene& scene) {
    // The buttons need the audio service for their clicks.
    const auto audio = Make<QLCore::AudioSystem::AudioService>();
    audio->Init(nullptr);
    Utils::ServiceLocator::Add(audio);

    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.Node().SetTag("MainCamera");
    camera.SetBackgroundColor({0.2f, 0.22f, 0.36f});
    camera.Transform().SetPlacement({7, 6.5f, -9}, FromEuler(24, 0, 0));
    auto& moon = scene.Add("Moon").Add<Light>();
    moon.Transform().SetLocalEuler({42, 34, 0});
    AddShape(
        scene.Add("Meadow"), "Ground", Part<Primitives>().Cylinder(), Grass, {{7, -0.5f, 8}, {70, 1, 70}});

    SceneNode& screen = scene.Add("Screen");
    AddCanvas(screen);
    screen.Add<CanvasRaycaster>();
    SceneNode& column = AddColumn(screen, "Zombies", "Each click adds a row and a column.");
    auto& spawner = screen.Add<NPC::NpcSpawner>();
    spawner._baseNpcTemplate = TemplateOf(Night::BuildSleepwalker);
    spawner._initialPosition = scene.Add("Corner").Transform();
    spawner._iterationFeedback = AddText(column, "Count", "0", 40);
    spawner._spawnNpcButton = AddButton(column, "More", "More", Leaf);
    auto& start = AddButton(column, "Start", "Start a round", Clay);
    // Only a game server can begin a round, and this scene has none.
    start.SetInteractable(false);
    screen.Add<NPC::TestGameStart>()._gameStartButton = start;
}

}
