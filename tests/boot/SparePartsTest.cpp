// No scene uses these classes yet. Here they are at least compiled.
#include "avatar/screens/SquareUI.h"
#include "boot/connection/IdleScreen.h"
#include "services/crossapp/ExternalAppOpen.h"
#include "things/props/DoorPrototypes.h"
#include "things/props/RandomState.h"
#include "things/props/SoundsTest.h"
#include "ui/buttons/BackButton.h"
#include "ui/components/AndroidPCCanvasAdapter.h"

#include "boot/GameTest.h"
#include "boot/onboarding/RegistrationRequestPopup.h"
#include "content/screens/Screens.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "things/vehicles/VehicleSpawner.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

void BuildRequest(SceneNode& root) {
    SceneNode& column = Content::AddPopupColumn(root, 600, "Do you want to keep your account?");
    auto& popup = root.Add<Onboarding::RegistrationRequestPopup>();
    popup._return = Content::AddButton(column, "Later", "Later", Content::Faded);
    popup._confirm = Content::AddButton(column, "Now", "Now", Content::Clay);
    popup._registerScreen = AssetOf(Content::ConfigureRegisterAccount);
}

void ConfigureRequest(Content::AddressablePopupConfig& config) {
    config.SetName("Request");
    config._asset->_assetReference = BuildRequest;
}

}

using SparePartsTest = GameTest;

TEST_F(SparePartsTest, AGuestWhoIsInvitedToRegisterDoesSoOrReturns) {
    UseBackend();
    Begin();
    Await(Controller().CreateAccount(Make<Connection::AnonymousStrategy>("")));
    const auto invite = [this] {
        Screens().SendTrigger(AssetOf(ConfigureRequest));
        WaitForScreen("Request");
    };
    invite();
    Press("Later");
    WaitForScreen("Connection");
    invite();
    Press("Now");
    WaitForScreen("RegisterAccount");
    for (const char* field : {"Email", "Email again"})
        Fill(field, "ann@example.com");
    for (const char* field : {"Password", "Password again"})
        Fill(field, "secret");
    Press("Submit");
    WaitForScreen("Connection");
    EXPECT_EQ(Await(Controller().GetEmail()), "ann@example.com");
}

TEST(VehicleSpawner, OffersItsCommandForTheSpotThatWasClicked) {
    const Runtime game;
    auto& spawner = NewNode("Spawner").Add<Vehicle::VehicleSpawner>();
    spawner._command = Make<Entities::Clickable::SerializedInteractionCommand>();
    spawner._command->_sortOrder = 7;
    Entities::Clickable::RayCastCollisionData click;
    click.RaycastHit.Point = {1, 2, 3};
    spawner.SetCurrentCollisionData(click);
    const auto commands = spawner.Commands();
    ASSERT_EQ(commands.size(), 1u);
    EXPECT_EQ(commands[0]->SortOrder(), 7);
    EXPECT_EQ(commands[0]->CurrentCollisionData.RaycastHit.Point, Vector3(1, 2, 3));
}
