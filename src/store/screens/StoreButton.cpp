/*
 * Opens the store on a press and, if the button has a badge, shows it once the catalogue reports
 * something new.
 */
#include "store/screens/StoreButton.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/screens/StoreHelper.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using Utils::ServiceLocator;

void StoreButton::OnStarted() {
    _button->OnClick().Subscribe(this, &StoreButton::OnPressed);
    if (_notificationBadge)
        ShowBadgeIfNew().Forget();
}

Task<> StoreButton::ShowBadgeIfNew() {
    // The service may not be registered yet, so its existence is awaited before its
    // initialization. LifeToken() is passed to both waits because the button may disappear during
    // either.
    co_await WaitUntil([] { return ServiceLocator::TryGet<DynamicStoreService>() != nullptr; }, LifeToken());
    const auto catalogue = ServiceLocator::Get<DynamicStoreService>();
    co_await AttachToken(catalogue->InitializationCompletionSource.Task(), LifeToken());
    if (catalogue->ShouldShowStoreNotification)
        _notificationBadge->SetActive(true);
}

void StoreButton::OnPressed() {
    if (_notificationBadge)
        _notificationBadge->SetActive(false);
    StoreHelper::ShowContentPassScreen(_origin);
}

}
