#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/WorldText.h"
#include "foundation/callbacks/CompositeDisposable.h"
#include "foundation/scene/ColorPalette.h"
#include "hud/minimap/MinimapIcon.h"
#include "world/entities/components/NameplateComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/profile/IUserProfile.h"
#include "world/profile/Roles.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// The name over a player's head, with his role. The colour tells friends, the local player and others apart.
// The settings decide whether names are shown; other classes can hide the nameplate through its
// NameplateComponent.
class Nameplate final : public Engine::Component, public Entities::IEntityPartController {
public:
    using PaletteColor = Utils::ColorPalette::Reference;

    PaletteColor _friendColor;
    PaletteColor _localColor;
    PaletteColor _remoteColor;
    Engine::Handle<Engine::WorldText> _text;
    Engine::Handle<Engine::WorldText> _roleName;
    // An arrow that points down at the player.
    Engine::Handle<Engine::SpriteRenderer> _arrow;
    // Active only while the name is shown.
    Engine::Handle<Engine::SceneNode> _positionAdjustments;
    // May be none.
    Engine::Handle<Minimap::MinimapIcon> _icon;
    Engine::Handle<ProfileSystem::ListOfRoles> _listOfRoles;

    bool IsFriend() const { return _isFriend; }

    void SetFriend(bool isFriend);

    bool IsLocal() const { return _isLocal; }

    void SetLocal(bool isLocal);

    void SetVisibility(bool visible);

    // Shows the nickname if the temporary name is empty.
    void UpdateTempName(const std::string& temporaryName);

    void UpdateRole(const std::optional<ProfileSystem::RoleId>& role);

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override;
    void Initialize(Entities::EntityActor& entity) override;

    void OnDestroyed() override { _subscriptions.Dispose(); }

private:
    // {0} is the role's name.
    static constexpr auto ROLE_NAME_TEMPLATE =
        "<sprite=\"CustomSprites/font_sprite-custom\" name=\"font_sprite-suitcase\" tint=1> {0}";

    Engine::Task<> ApplyNameSettings(Entities::EntityId id);
    void UpdateColor();

    void OnNicknameChanged(const std::string&) { UpdateTempName(_profile->TempName()); }

    Utils::CompositeDisposable _subscriptions;
    Engine::Ref<Entities::Components::NameplateComponent> _component;
    Engine::Ref<ProfileSystem::IUserProfile> _profile;
    bool _isFriend = false;
    bool _isLocal = false;
};

}
