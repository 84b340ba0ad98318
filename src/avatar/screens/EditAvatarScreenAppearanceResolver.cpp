#include "avatar/screens/EditAvatarScreenAppearanceResolver.h"

#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/analytics/PlayerAppearanceEvent.h"
#include "world/entities/components/AvatarComponent.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using namespace Engine;
using Analytics::GameAnalyticsEvent::PlayerAppearanceEvent;
using Connection::ConnectionController;
using Utils::ServiceLocator;

AvatarAppearance EditAvatarScreenAppearanceResolver::ResolveInitialAvatarAppearance() {
    const auto connection = ServiceLocator::Get<ConnectionController>()->Connection();
    const auto player =
        ServiceLocator::Get<PlayerSystem::IPlayerService>()->TryGetIds(connection->LocalPlayerId());
    if (!player)
        throw InvalidOperationError("The player has no avatar here.");
    const auto avatar = ServiceLocator::Get<Entities::EntitySystem>()
                            ->Get(player->Entity)
                            ->GetComponent<Entities::Components::AvatarComponent>();
    const Ref<ProfileSystem::IUserProfile> profile = avatar->Profile();
    const ProfileSystem::EquippedItemList& items = profile->EquippedItems();
    return {profile->Dna(), items ? *items : std::vector<int>()};
}

Task<> EditAvatarScreenAppearanceResolver::SaveAndCloseAsync(AvatarAppearance appearance) {
    ServiceLocator::Get<ConnectionController>()->Connection()->Entity->SendCustomizationUpdate(
        appearance.EquippedItems, appearance.Dna);
    co_await NextFrame();
    Make<PlayerAppearanceEvent>(Analytics::GameAnalyticsEvent::EquipOutfitParameters{
                                    appearance.Dna, appearance.EquippedItems, ANALYTICS_ORIGIN})
        ->Send();
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack();
}

}
