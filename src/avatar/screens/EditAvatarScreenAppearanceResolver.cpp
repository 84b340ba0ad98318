/*
 * Reads the local player's appearance from their entity in the world and sends the edited one over
 * the game connection. Both directions need a connection and throw CancelledError without one.
 * After sending, the rest waits for the next frame: first the analytics event, then the return to
 * the previous screen.
 */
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
    const auto players = ServiceLocator::Get<PlayerSystem::IPlayerService>();
    const auto& connection = ServiceLocator::Get<ConnectionController>()->Connection();
    // A missing connection and an unknown player both give an empty result, so one check covers
    // the two.
    const auto player = connection ? players->TryGetIds(connection->LocalPlayerId()) : std::nullopt;
    // The player may have left the world while the screen was opening.
    if (!player)
        throw CancelledError();
    const auto avatar = ServiceLocator::Get<Entities::EntitySystem>()
                            ->Get(player->Entity)
                            ->GetComponent<Entities::Components::AvatarComponent>();
    const Ref<ProfileSystem::IUserProfile> profile = avatar->Profile();
    const ProfileSystem::EquippedItemList& items = profile->EquippedItems();
    // A profile without an item list yields an empty one.
    return {profile->Dna(), items ? *items : std::vector<int>()};
}

// Takes the appearance by value because it is used after the wait, when the caller's reference may
// no longer be valid.
Task<> EditAvatarScreenAppearanceResolver::SaveAndCloseAsync(AvatarAppearance appearance) {
    const auto& connection = ServiceLocator::Get<ConnectionController>()->Connection();
    if (!connection)
        throw CancelledError();
    // Sent before the wait, so the connection reference is not used after the task resumes.
    connection->Entity->SendCustomizationUpdate(appearance.EquippedItems, appearance.Dna);
    co_await NextFrame();
    Make<PlayerAppearanceEvent>(Analytics::GameAnalyticsEvent::EquipOutfitParameters{
                                    appearance.Dna, appearance.EquippedItems, ANALYTICS_ORIGIN})
        ->Send();
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack();
}

}
