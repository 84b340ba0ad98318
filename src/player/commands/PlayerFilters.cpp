#include "player/commands/PlayerFilters.h"

#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay {

using namespace Engine;
using Player::PlayerService;
using Server::DataStructures::ActivityId;
using Utils::ServiceLocator;

namespace Entities::Clickable {

namespace {

std::optional<ActivityId> CurrentActivity() {
    const auto component = ServiceLocator::Get<PlayerService>()
                               ->GetLocalPlayer()
                               ->Entity()
                               ->GetComponent<Components::ActivityComponent>();
    return component ? ActivitySystem::IdOf(component->Current()) : std::nullopt;
}

}

FilterStatus ActivityCommandFilter::GetStatus(
    const IWorldClickInfo&, const MetadataCollection& metadata) const {
    if (CurrentActivity() == _requiredActivity)
        return FilterStatus::Valid();
    if (!_useRequiredActivityAsReasonParameter)
        return ValidIf(false, _invalidReason, metadata);
    if (!_requiredActivity)
        return FilterStatus::Invalid(_invalidReason, {});
    const std::string name = ToText(*_requiredActivity);
    return FilterStatus::Invalid(
        _invalidReason, {Localization::LocalizationKey("ActivityId" + name, name).Localize()});
}

FilterStatus PlayerDistanceCommandFilter::GetStatus(
    const IWorldClickInfo& click, const MetadataCollection& metadata) const {
    const auto player = ServiceLocator::Get<PlayerService>()->GetLocalPlayer();
    const Vector3 position = player->Root()->Transform().Position();
    const bool isNear = std::ranges::any_of(click.Targets(),
        [&](const auto& target) { return Distance(target.RaycastHit.Point, position) <= _maxDistance; });
    return ValidIf(isNear, _invalidReason, metadata);
}

FilterStatus HoldableItemTagCommandFilter::GetStatus(
    const IWorldClickInfo&, const MetadataCollection& metadata) const {
    const auto player = ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer();
    const auto held = player ? player->HoldableInHand() : nullptr;
    const bool isAllowed = held && std::ranges::none_of(_tags,
                                       [&](const auto& tag) { return held->Item->ContainsTag(tag->Id); });
    return ValidIf(isAllowed, _invalidTag, metadata);
}

}

bool ProfileSystem::ProfileExtension::IsLocalPlayer(const IUserProfile& profile) {
    return profile.UserId() == ServiceLocator::Get<PlayerService>()->GetLocalPlayer()->Id();
}

}
