#include "activities/shooter/ui/ShooterRewardTrackView.h"

#include "activities/shooter/ui/ShooterRewardTrackScreenData.h"
#include "audio/AudioService.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

using namespace Engine;
using Localization::LocalizationKey;
using Store::ContentPassStore::StoreHelper;
using Utils::ServiceLocator;

void ShooterRewardTrackView::OnCreated() {
    _ctaButton->OnClick().Subscribe(this, &ShooterRewardTrackView::OpenOffer);
    _closeButton->OnClick().Subscribe(this, [this] {
        ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(this, {}, ScreenFlow::WhenBusy::Enqueue);
    });
}

Routine ShooterRewardTrackView::Show(ScreenFlow::ScreenArguments args) {
    const auto points = args.As<ShooterRewardTrackScreenData>();
    _closeButton->SetInteractable(false);
    SetupItemCells(points.LastProgress);
    AnimateProgression(points.LastProgress, points.CurrentProgress).Forget();
    co_await NextFrame();
}

Routine ShooterRewardTrackView::Hide(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

// He may buy the offer while the rewards are still shown.
void ShooterRewardTrackView::OnFrame() {
    _ctaButton->SetInteractable(StoreHelper::OfferWithTagIsAvailable(_offerTag));
}

void ShooterRewardTrackView::OpenOffer() const {
    using Store::DynamicStoreService;
    if (const auto offer = ServiceLocator::Get<DynamicStoreService>()->GetOfferByTag(_offerTag))
        StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::RewardTrack, offer->Id);
}

// --- The track ---

void ShooterRewardTrackView::SetupItemCells(int progress) {
    const auto items = ServiceLocator::Get<ItemSystem::ItemService>();
    for (const RewardTrack& reward : _rewardTrack)
        reward.CellView->Setup(items->TryGetItem(reward.ItemId)->Icon(), progress < reward.Progress);
}

Task<> ShooterRewardTrackView::AnimateProgression(int last, int current) {
    const CancellationToken closed = LifeToken();
    const int gained = current - last;
    if (gained > 0)
        ShowPoints(gained);
    else
        _showPointsText->SetText(_noPointsText.Localize());
    _pointsOverlay->SetActive(true);
    ProgressionDelta(static_cast<float>(last));
    co_await Delay(_overlayStartDelaySeconds, closed);

    if (_collectingSound)
        ServiceLocator::Get<::QLCore::AudioSystem::AudioService>()->PlayAudioEffect(*_collectingSound);
    _collectingPointsParticles->SetActive(true);
    for (float collected = 0; collected < static_cast<float>(gained);
        collected += static_cast<float>(Clock::FrameDuration()) * _progressionAnimationSpeed) {
        ProgressionDelta(static_cast<float>(last) + collected);
        ShowPoints(static_cast<int>(static_cast<float>(gained) - collected));
        co_await NextFrame(closed);
    }
    ProgressionDelta(static_cast<float>(current));
    if (gained > 0)
        ShowPoints(0);
    _collectingPointsParticles->SetActive(false);

    co_await Delay(_overlayEndDelaySeconds, closed);
    _pointsOverlay->SetActive(false);
    _closeButton->SetInteractable(true);
}

void ShooterRewardTrackView::ProgressionDelta(float progress) {
    const auto share = [progress](int start, int end) {
        return InverseLerp(static_cast<float>(start), static_cast<float>(end), progress);
    };
    for (const ProgressionSlider& piece : _progressionSliders)
        piece.Slider->SetValue(share(piece.ProgressionStart, piece.ProgressionTarget));
    for (const RewardTrack& reward : _rewardTrack) {
        reward.CellView->ChangeState(progress < static_cast<float>(reward.Progress));
        reward.CellView->SetProgress(share(reward.ProgressStart, reward.Progress));
    }
}

void ShooterRewardTrackView::ShowPoints(int points) const {
    _showPointsText->SetText(LocalizationKey(
        "RewardCurrentScore", "That's the way!<br><color=#FCD60D>You got another {0} points!</color>")
            .Localize(points));
}

}
