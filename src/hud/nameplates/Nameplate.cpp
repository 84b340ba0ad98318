/*
 * Fills in the name, role and colour of a nameplate and keeps them current through subscriptions.
 * Construct must run before Initialize, which uses the component made there and takes the profile
 * from the entity's avatar. Two separate switches decide what is seen: the component's visibility
 * toggles the whole node, while the name settings toggle the text, the arrow and the adjustments.
 */
#include "hud/nameplates/Nameplate.h"

#include "foundation/services/ServiceLocator.h"
#include "foundation/settings/NamingPrefs.h"
#include "player/players/PlayerService.h"
#include "social/friends/FriendService.h"
#include "world/entities/components/AvatarComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using Entities::EntityActor;
using Entities::EntityId;
using Entities::Components::NameplateComponent;
using FriendsSystem::FriendshipStatus;
using ProfileSystem::Role;
using ProfileSystem::RoleId;
using Utils::ServiceLocator;
using Utils::PrefsHandlers::NamingPrefs;

std::vector<Ref<Entities::AEntityComponent>> Nameplate::Construct(const EntityId&) {
    _component = Make<NameplateComponent>();
    return {_component};
}

void Nameplate::Initialize(EntityActor& entity) {
    const auto show = [this](const bool& isVisible) { Node().SetActive(isVisible); };
    _component->VisibilityChanged().Subscribe(this, show);
    // Applies the present state at once instead of waiting for the next change.
    show(_component->IsVisible());

    _profile = entity.GetComponent<Entities::Components::AvatarComponent>()->Profile();
    _profile->NicknameChanged().Subscribe(this, &Nameplate::OnNicknameChanged);
    _profile->TempNameChanged().Subscribe(this, &Nameplate::UpdateTempName);
    _profile->RoleChanged().Subscribe(this, &Nameplate::UpdateRole);
    // Runs as a task of its own, so Initialize needn't wait for the local player.
    ApplyNameSettings(entity.Id()).Forget();
    const auto friends = ServiceLocator::TryGet<Friends::FriendService>();
    // Any status other than ESTABLISHED counts as no friend, so the colour changes back when a
    // friendship ends. OnDestroyed ends this subscription through _subscriptions.
    if (friends)
        _subscriptions.Add(friends->SubscribeToStatus(
            _profile->UserId(), {this, [this](const FriendshipStatus& status) {
                                     SetFriend(status == FriendshipStatus::ESTABLISHED);
                                 }}));
}

Task<> Nameplate::ApplyNameSettings(EntityId id) {
    const auto players = ServiceLocator::Get<PlayerService>();
    const auto player = co_await players->WaitForLocalPlayer(LifeToken());
    // Must come before the lines below, which go by IsLocal() to choose between the setting for
    // the own name and the one for others' names.
    SetLocal(player->Entity()->Id() == id);
    auto& changed = IsLocal() ? NamingPrefs::ShowOwnNameChanged() : NamingPrefs::ShowOthersNamesChanged();
    changed.Subscribe(this, &Nameplate::SetVisibility);
    SetVisibility(IsLocal() ? NamingPrefs::ShowOwnName() : NamingPrefs::ShowOthersNames());
}

void Nameplate::SetVisibility(bool visible) {
    _text->Node().SetActive(visible);
    _arrow->Node().SetActive(visible);
    _positionAdjustments->SetActive(visible);
}

// --- Colour ---

void Nameplate::SetFriend(bool isFriend) {
    _isFriend = isFriend;
    UpdateColor();
}

void Nameplate::SetLocal(bool isLocal) {
    _isLocal = isLocal;
    UpdateColor();
}

void Nameplate::UpdateColor() {
    // Friendship is tested first: if both flags are set, _friendColor wins over _localColor.
    const Color color = (_isFriend ? _friendColor : _isLocal ? _localColor : _remoteColor).Value();
    _text->SetColor(color);
    _roleName->SetColor(color);
    _arrow->SetColor(color);
    if (_icon)
        _icon->SetColor(color);
}

// --- Text ---

void Nameplate::UpdateTempName(const std::string& temporaryName) {
    // A change of nickname also arrives here, with the current temporary name, so a new nickname
    // stays unseen while a temporary name is set.
    _text->SetText(temporaryName.empty() ? _profile->Nickname() : temporaryName);
}

void Nameplate::UpdateRole(const std::optional<RoleId>& role) {
    const std::vector<Ref<Role>>& roles = _listOfRoles->Roles;
    const auto found =
        std::ranges::find_if(roles, [&](const Ref<Role>& entry) { return entry->_id == role; });
    // A role that is not in the list is treated like no role: the role's node is hidden and its
    // old text is left in place.
    const bool hasRole = role && found != roles.end();
    if (hasRole)
        _roleName->SetText(Format(ROLE_NAME_TEMPLATE, (*found)->_localizationKey.Localize()));
    _roleName->Node().SetActive(hasRole);
}

}
