#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "player/examples/ExamplePlayerNewInputs.h"
#include "support/UiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::InputSystem;

namespace {

using ExamplePlayerTest = UiTest;

TEST_F(ExamplePlayerTest, KeysLeadWhereTheCameraLooks) {
    SceneNode& ground = NewNode("Ground");
    ground.Transform().SetPosition({0, -0.5f, 0});
    ground.Add<BoxCollider>().SetSize({40, 1, 40});
    SceneNode& camera = NewNode("Camera");
    camera.Transform().SetLocalEuler({30, 90, 0});

    SceneNode& player = NewNode("Player");
    player.SetActive(false);
    auto& capsule = player.Add<CapsuleCollider>();
    capsule.SetHeight(1.8f);
    capsule.SetCenter({0, 0.9f, 0});
    auto& controls = player.Add<ExamplePlayerNewInputs>();
    controls.Character = player.Add<ExampleCharacter>();
    controls.CharacterCamera = camera.Transform();
    player.SetActive(true);

    Turn(0.02, 10);
    Input().Write("<Keyboard>/w", 1);
    Turn(0.02, 50);
    const Vector3 place = player.Transform().Position();
    EXPECT_GT(place.x, 4);
    EXPECT_NEAR(place.z, 0, 0.01f);
    EXPECT_NEAR(place.y, 0, 0.05f);
    Input().Write("<Keyboard>/space", 1);
    Turn(0.02, 10);
    EXPECT_GT(player.Transform().Position().y, 0.8f);
}

}
