/*
 * Shows a job's texts and pay beside a dressed avatar on a stage of its own. Show copies the
 * stage, finds the character view on it and makes the controller, whose constructor calls straight
 * back into InitializeScreen. Clicks are raised as the view's own events, which the controller
 * handles until Hide disposes of it. The stage outlives Hide and is destroyed with the view.
 */
#include "activities/jobs/ActivityDescriptionView.h"

#include "activities/jobs/PaidCurrency.h"
#include "engine/scene/Template.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;
using Avatar::Screens::AvatarAppearance;

namespace {

// Far above the world, so that nothing else is in the picture.
constexpr Vector3 StagePosition(0, 1000, 0);

}

Routine ActivityDescriptionView::Show(ScreenFlow::ScreenArguments args) {
    _avatarRenderInstance = Copy(*_avatarRenderTemplate, Placement{.Position = StagePosition});
    _characterView = _avatarRenderInstance->GetInChildren<Avatar::CharacterView>(Inactive::Included);
    // Must come after _characterView is set, since the constructor dresses the avatar through it.
    _controller = Make<ActivityDescriptionScreenController>(
        *this, args.As<ActivityDescriptionScreenController::Args>(), *_appearanceResolver);
    co_return;
}

void ActivityDescriptionView::InitializeScreen(const AvatarAppearance& appearance,
    const std::vector<int>& outfit, const ActivityDescriptionScreenConfig& config,
    const IActivityDescription& description) {
    _confirmButton->OnClick().Subscribe(this, [this] { _onConfirmPressed.Raise(); });
    _closeButton->OnClick().Subscribe(this, [this] { _onCloseButtonPressed.Raise(); });
    DressAvatar(appearance, outfit);
    // The same currency selects the icon and the amount below, so the two agree.
    const WalletSystem::Currency currency = PaidCurrency(description.RewardPerMinute);
    _currencyImage->SetSprite(_currencyIcons->GetOrDefault(currency));
    _title->SetText(config.Title.Localize());
    _descriptionTitle->SetText(config.ActivityDescriptionTitle.Localize());
    _description->SetText(config.ActivityDescription.Localize());
    _confirmText->SetText(config.ConfirmButton.Localize());
    _paymentRate->SetText(config.PaymentRate.Localize(description.RewardPerMinute[currency]));
    _totalTime->SetText(config.TotalTime.Localize(description.MaxRewardingMinutes));
}

void ActivityDescriptionView::DressAvatar(
    const AvatarAppearance& appearance, const std::vector<int>& outfit) const {
    _characterView->ChangeDna(appearance.Dna);
    _characterView->ChangeBodyShape(appearance.Dna.BodyType);
    _characterView->EquipItems(appearance.EquippedItems);
    // Applied after the player's own items, so that the outfit goes over them. The character is
    // built last, when all its parts are known.
    _characterView->ApplyItems(outfit);
    _characterView->BuildCharacter();
}

Routine ActivityDescriptionView::Hide(ScreenFlow::ScreenArguments) {
    if (const auto controller = std::exchange(_controller, nullptr))
        controller->Dispose();
    co_return;
}

void ActivityDescriptionView::OnDestroyed() {
    Destroy(_avatarRenderInstance);
}

}
