#include "world/commands/Filters.h"

#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay {

using namespace Engine;
using Entities::Behaviours::EntityBehaviour;
using Utils::ServiceLocator;

namespace {

// The component of the subject's entity, or none.
template <class T>
Ref<T> ComponentOf(const Handle<EntityBehaviour>& subject) {
    const auto actor = ServiceLocator::Get<Entities::EntitySystem>()->TryGet(subject->Id());
    return actor ? actor->GetComponent<T>() : nullptr;
}

}

namespace Entities::Clickable {

FilterStatus CompositeCommandFilter::GetStatus(
    const IWorldClickInfo& click, const MetadataCollection& metadata) const {
    if (_mode != CombineMode::Any && _mode != CombineMode::All)
        throw ArgumentOutOfRangeError("_mode");
    FilterStatus status = FilterStatus::Valid();
    for (const Ref<AInteractionCommandFilter>& filter : _filters) {
        status = filter->GetStatus(click, metadata);
        if (status.IsValid() == (_mode == CombineMode::Any))
            break;
    }
    return status;
}

FilterStatus ModeCommandFilter::GetStatus(const IWorldClickInfo&, const MetadataCollection& metadata) const {
    const Ref<Components::ModeComponent> mode = ComponentOf<Components::ModeComponent>(_subject);
    const bool isAllowed = std::ranges::find(_allowedModes, mode ? mode->Mode() : -1) != _allowedModes.end();
    return ValidIf(isAllowed, _invalidReason, metadata);
}

FilterStatus PriceCommandFilter::GetStatus(const IWorldClickInfo&, const MetadataCollection& metadata) const {
    const std::optional<Store::OfferPriceData> price = AMetadata::Price::GetOrDefault(metadata);
    const auto* inCurrency = price ? std::get_if<Store::CurrencyPrice>(&*price) : nullptr;
    if (!inCurrency)
        return FilterStatus::Valid();
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    return ValidIf(
        WalletSystem::Money::CanAfford(profile->Wallet(), inCurrency->Value), _cantAfford, metadata);
}

}

namespace SlotSystem {

FilterStatus OccupantVesselCommandFilter::GetStatus(
    const IWorldClickInfo&, const MetadataCollection& metadata) const {
    const auto occupant = ComponentOf<Entities::Components::OccupantComponent>(_subject);
    const bool isAttached = occupant && occupant->Vessel();
    return ValidIf(isAttached ? _allowWhenAttached : _allowWhenDetached, _invalidReason, metadata);
}

FilterStatus SlotOccupancyCommandFilter::GetStatus(
    const IWorldClickInfo&, const MetadataCollection& metadata) const {
    const auto slot = ComponentOf<Entities::Components::SlotComponent>(_subject);
    const bool isOccupied = slot && slot->Occupant();
    return ValidIf(isOccupied ? _allowWhenOccupied : _allowWhenVacant, _invalidReason, metadata);
}

}

}
