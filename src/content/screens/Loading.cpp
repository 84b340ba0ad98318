#include "content/screens/Backdrop.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "flow/scenes/LoadingScreen.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::ScreenFlow;

namespace {

void BuildLoading(SceneNode& root) {
    AddWayToTown(root);
    root.Add<Quenlow::Zimbary::Gameplay::Loading::LoadingScreen>();
}

}

void AddWayToTown(SceneNode& screen) {
    AddBackdrop(screen);
    UiImage& plate = AddPlate(screen, "Plate", Paper);
    plate.Rectangle().Place({0.5f, 0.5f}, {480, 260});
    AddSpinner(plate.Node(), Say("Loading"));
}

void ConfigureLoading(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Loading", BuildLoading);
    config.BackKeyBehaviour = BackKeyBehaviour::NotAllowed;
    // Only for when no server lets the player in.
    config.CanMoveBackFromHere = true;
    // Why that is so stays to be read.
    config.PopupBehaviourOnScreenTransition = PopupsBehaviourOnScreenTransition::PreserveAllOnHide;
}

}
