/*
 * Connects the description view to the job it describes. The constructor fills the view and then
 * subscribes to its two events. Confirming runs the caller's callback and leaves the screen, while
 * closing only leaves it.
 */
#include "activities/jobs/ActivityDescriptionScreenController.h"

#include "activities/jobs/ActivityDescriptionView.h"
#include "activities/jobs/ActivityService.h"
#include "foundation/callbacks/ActionExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using Utils::ServiceLocator;

ActivityDescriptionScreenController::ActivityDescriptionScreenController(ActivityDescriptionView& view,
    Args args, Avatar::Screens::ACustomizationScreenAppearanceResolver& resolver)
    : _view(view)
    , _args(std::move(args)) {
    // Reads from _args, as args has already been moved from. A job without an outfit gives an
    // empty list, so nothing is put over the player's own clothes.
    view.InitializeScreen(resolver.ResolveInitialAvatarAppearance(),
        ServiceLocator::Get<ActivityService>()->GetOutfitForActivity(_args.Config->Activity), *_args.Config,
        _args.Description);
    view.OnConfirmPressed().Subscribe(this, &ActivityDescriptionScreenController::ConfirmPressed);
    view.OnCloseButtonPressed().Subscribe(this, &ActivityDescriptionScreenController::OnClosePressed);
}

void ActivityDescriptionScreenController::ConfirmPressed() {
    // The button can be pressed again until the screen is hidden, but the job must be taken only once.
    Vostra::VXCore::Utils::Extensions::Fire(std::exchange(_args.OnConfirm, {}));
    OnClosePressed();
}

// Does not dispose of the controller: the view's Hide does that.
void ActivityDescriptionScreenController::OnClosePressed() {
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack();
}

// Without a view there are no events left to unsubscribe from.
void ActivityDescriptionScreenController::Dispose() {
    if (!_view)
        return;
    _view->OnConfirmPressed().Unsubscribe(this, &ActivityDescriptionScreenController::ConfirmPressed);
    _view->OnCloseButtonPressed().Unsubscribe(this, &ActivityDescriptionScreenController::OnClosePressed);
}

}
