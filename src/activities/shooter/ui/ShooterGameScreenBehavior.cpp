#include "activities/shooter/ui/ShooterGameScreenBehavior.h"

#include "activities/shooter/ui/ShooterRewardTrackScreenData.h"
#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

Task<> ShowUntilClosed(const char* key, ScreenFlow::ScreenArguments args) {
    const Handle<ScreenFlow::ScreenBase> popup =
        co_await ServiceLocator::Get<ScreenFlow::ScreenManager>()->Show(
            ServiceLocator::Get<Main::ScreenRegistry>()->GetPopupConfig(key), std::move(args),
            ScreenFlow::WhenBusy::Enqueue);
    if (popup)
        co_await WaitWhile([popup] { return popup != nullptr; });
}

}

Task<> ShooterGameScreenBehavior::ShowGameResultScreen(ShooterGameResultData result) {
    return ShowUntilClosed(SHOOTER_RESULT_POPUP_KEY, result);
}

Task<> ShooterGameScreenBehavior::ShowRewardTrackScreen(int lastProgress, int currentProgress) {
    return ShowUntilClosed(SHOOTER_REWARD_TRACK_SCREEN_KEY,
        ShooterRewardTrack::ShooterRewardTrackScreenData{lastProgress, currentProgress});
}

}
