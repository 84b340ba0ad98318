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
    AddLoadingView(root);
    root.Add<Quenlow::Zimbary::Gameplay::Loading::LoadingScreen>();
}

}

void AddLoadingView(SceneNode& screen) {
    AddBackdrop(screen);
    UiImage& plate = AddPlate(screen, "Plate", Paper);
    plate.Rectangle().Place({0.5f, 0.5f}, {480, 260});
    AddSpinner(plate.Node(), Localized("Loading"));
}

void ConfigureLoading(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Loading", BuildLoading);
    config.BackKeyBehaviour = BackKeyBehaviour::NotAllowed;
    // The player can go back if no server lets him in.
    config.CanMoveBackFromHere = true;
    // The popup with the reason then stays open.
    config.PopupBehaviourOnScreenTransition = PopupsBehaviourOnScreenTransition::PreserveAllOnHide;
}

}
