#include "activities/shooter/ui/ShooterRewardItemCellView.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

void ShooterRewardItemCellView::Setup(const Icon& icon, bool isLocked) {
    _thumbnailController->LoadThumbnail(icon).Forget();
    _startingUnlocked = !isLocked;
    _lockStateParent->SetActive(isLocked);
    _unlockStateParent->SetActive(!isLocked);
    _unlockingStateParent->SetActive(false);
}

void ShooterRewardItemCellView::ChangeState(bool isLocked) {
    if (_startingUnlocked)
        return;
    _lockStateParent->SetActive(isLocked);
    _unlockingStateParent->SetActive(!isLocked);
}

}
