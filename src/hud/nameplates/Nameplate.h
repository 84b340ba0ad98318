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

// The name over a player's head, with his role, in a colour that tells how he stands to the local player. The
// settings say whether names are shown, and others can hide it for a while by its component.
class Nameplate final : public Engine::Component, public Entities::IEntityPartController {
public:
    using PaletteColor = Utils::ColorPalette::Reference;

    PaletteColor _friendColor;
    PaletteColor _localColor;
    PaletteColor _remoteColor;
    Engine::Handle<Engine::WorldText> _text;
    Engine::Handle<Engine::WorldText> _roleName;
    // Points down at the player.
    Engine::Handle<Engine::SpriteRenderer> _arrow;
    // Is there only with the name.
    Engine::Handle<Engine::SceneNode> _positionAdjustments;
    // May be none.
    Engine::Handle<Minimap::MinimapIcon> _icon;
    Engine::Handle<ProfileSystem::ListOfRoles> _listOfRoles;

    bool IsFriend() const { return _isFriend; }

    void SetFriend(bool isFriend);

    bool IsLocal() const { return _isLocal; }

    void SetLocal(bool isLocal);

    void SetVisibility(bool visible);

    // Without one, the nickname is shown.
    void UpdateTempName(const std::string& temporaryName);

    void UpdateRole(const std::optional<ProfileSystem::RoleId>& role);

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override;
    void Initialize(Entities::EntityActor& entity) override;

    void OnDestroyed() override { _subscriptions.Dispose(); }

private:
    // One place, for the role's name.
    static constexpr auto ROLE_NAME_TEMPLATE =
        "<sprite=\"CustomSprites/font_sprite-custom\" name=\"font_sprite-suitcase\" tint=1> {0}";

    Engine::Task<> TestLocal(Entities::EntityId id);
    void UpdateColor();

    void OnNicknameChanged(const std::string&) { UpdateTempName(_profile->TempName()); }

    Utils::CompositeDisposable _subscriptions;
    Engine::Ref<Entities::Components::NameplateComponent> _component;
    Engine::Ref<ProfileSystem::IUserProfile> _profile;
    bool _isFriend = false;
    bool _isLocal = false;
};

}
