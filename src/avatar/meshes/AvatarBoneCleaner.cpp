#include "avatar/meshes/AvatarBoneCleaner.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;
using AvatarAssembly::AssembledAvatar;

void AvatarBoneCleaner::OnEnabled() {
    GetInChildren<AssembledAvatar>()->RecipeUpdated().Subscribe(this, &AvatarBoneCleaner::CleanBones);
}

void AvatarBoneCleaner::OnDisabled() {
    if (const auto avatar = GetInChildren<AssembledAvatar>(Inactive::Included))
        avatar->RecipeUpdated().Unsubscribe(this, &AvatarBoneCleaner::CleanBones);
}

void AvatarBoneCleaner::RegisterJiggleBone(AvatarJiggleBoneListing boneListing) {
    if (std::ranges::find(_removalRegister, boneListing) == _removalRegister.end())
        _removalRegister.push_back(std::move(boneListing));
}

void AvatarBoneCleaner::CleanBones(AssembledAvatar& avatar) {
    std::erase_if(_removalRegister, [&](const AvatarJiggleBoneListing& listing) {
        if (listing.recipe == avatar.WornRecipe(listing.carrierSlot))
            return false;
        // Destroyed immediately, because the next recipe may add a bone of the same name.
        while (const Handle<SceneNode> bone = avatar.Node().FindDescendant(listing.boneName))
            DestroyNow(*bone);
        return true;
    });
}

}
