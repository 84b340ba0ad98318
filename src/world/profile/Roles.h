/*
 * Describes roles and traits as data assets that tie a numeric id to a localization key, and for
 * roles also to an icon. Two further assets list them. RoleId and TraitId are different types, so
 * equal numbers don't make a role and a trait interchangeable.
 */
#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Sprite.h"
#include "localization/LocalizationKey.h"
#include "world/profile/RoleId.h"

// The roles and traits that players can have.
namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

class Role final : public Engine::DataAsset {
public:
    RoleId _id;
    AddressableExtras::AddressableAsset<Engine::Sprite> _addressableIcon;
    Localization::LocalizationKey _localizationKey;
};

class Trait final : public Engine::DataAsset {
public:
    TraitId _id;
    Localization::LocalizationKey _localizationKey;
};

class ListOfRoles final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<Role>> Roles;
};

class ListOfTraits final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<Trait>> Traits;
};

}
