#include "activities/jobs/ExitZoneActivityBehavior.h"

#include "foundation/callbacks/ActionExtensions.h"
#include "player/players/PlayerService.h"
#include "ui/popups/DelayedAcceptanceScreenParams.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// Returns whether the player ends his shift. False if the question can't be shown.
Task<bool> AskToEndShift() {
    const TaskSource<bool> answer;
    const auto question = ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig(
        ExitZoneActivityBehavior::END_ACTIVITY_SCREEN_KEY);
    const Handle<ScreenFlow::ScreenBase> screen =
        co_await ServiceLocator::Get<ScreenFlow::ScreenManager>()->Show(question,
            Make<Utils::ScreenParams::DelayedAcceptanceScreenParams>(answer), ScreenFlow::WhenBusy::Enqueue);
    if (!screen)
        answer.TrySetResult(false);
    co_return co_await answer.Task();
}

}

Task<> ExitZoneActivityBehavior::ExitWithConfirmation(AsyncAction accepted, AsyncAction rejected) {
    const Ref<Player::LocalPlayerController> player =
        co_await ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer();
    const bool mayGo = !player->ActivityTracker()->IsInPaidShift() || co_await AskToEndShift();
    co_await Vostra::VXCore::Utils::Extensions::Fire(mayGo ? accepted : rejected);
}

}
