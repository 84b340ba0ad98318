#include "things/houses/HouseNameBillboard.h"

#include "engine/tasks/Waits.h"
#include "localization/LocalizationKey.h"
#include "things/houses/HouseService.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntityActor;
using Entities::EntitySystem;
using Localization::LocalizationKey;
using Utils::ServiceLocator;

void HouseNameBillboard::Initialize(const EntityId& house) {
    UpdateTerrainNumber(house).Forget();
    UpdatePlayerName(house).Forget();
}

void HouseNameBillboard::OnDestroyed() {
    UnsubscribeFromOwner();
}

// --- The number ---

Task<> HouseNameBillboard::UpdateTerrainNumber(EntityId house) {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto occupant = co_await entities->WaitForComponent<OccupantComponent>(house);
    ShowTerrainNumber(occupant->Vessel());
    occupant->VesselChanged().Subscribe(this, &HouseNameBillboard::ShowTerrainNumber);
}

void HouseNameBillboard::ShowTerrainNumber(const OptionalId& vessel) {
    if (!vessel)
        return;
    const int number = ServiceLocator::Get<HouseService>()->GetTerrainNumber(*vessel);
    _terrainNumber->SetText(LocalizationKey("TerrainSlotScreenHouseNumber", "").Localize(number));
}

// --- The name ---

Task<> HouseNameBillboard::UpdatePlayerName(EntityId house) {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto ownership = co_await entities->WaitForComponent<PublicOwnerComponent>(house);
    ShowName(ownership->Owner());
    ownership->OwnerChanged().Subscribe(this, &HouseNameBillboard::ShowName);
}

void HouseNameBillboard::ShowName(const OptionalId& owner) {
    UnsubscribeFromOwner();
    _cancellationSource = CancellationSource();
    if (owner)
        FollowName(*owner, _cancellationSource.Token()).Forget();
    else
        _playerName->SetText(LocalizationKey("TerrainSlotScreenVacancyInfo", "").Localize());
}

void HouseNameBillboard::UnsubscribeFromOwner() {
    _cancellationSource.Cancel();
    if (_userProfile)
        _userProfile->NicknameChanged().Unsubscribe(this, &HouseNameBillboard::OnNicknameChanged);
    _userProfile = nullptr;
}

Task<> HouseNameBillboard::FollowName(EntityId owner, CancellationToken token) {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const auto isThere = [entities, owner] {
        const Ref<EntityActor> actor = entities->TryGet(owner);
        return actor && actor->Initialized;
    };
    co_await WaitUntil(isThere, token);
    _userProfile = entities->Get(owner)->GetComponent<AvatarComponent>()->Profile();
    SetNameFromProfile();
    _userProfile->NicknameChanged().Subscribe(this, &HouseNameBillboard::OnNicknameChanged);
}

void HouseNameBillboard::SetNameFromProfile() {
    _playerName->SetText(_userProfile->Nickname() + "#" + _userProfile->NicknameHash());
}

}
