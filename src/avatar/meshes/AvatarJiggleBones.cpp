#include "avatar/meshes/AvatarJiggleBones.h"

#include "animation/SpringBones.h"
#include "avatar/meshes/AvatarBoneCleaner.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

void AvatarJiggleBones::AddJiggle(AvatarAssembly::AssembledAvatar& avatar) const {
    const Handle<SceneNode> bone = avatar.Node().FindDescendant(jiggleBoneName);
    if (!bone)
        return;
    auto& springs = bone->Ensure<SpringBones>();
    springs.SetRoot(bone->Transform());
    std::vector<Handle<Engine::Transform>> rigid;
    for (const std::string& name : exclusions) {
        const Handle<SceneNode> excluded = avatar.Node().FindDescendant(name);
        rigid.push_back(excluded ? &excluded->Transform() : nullptr);
    }
    springs.SetExclusions(std::move(rigid));
    if (!deleteBoneWithSlot)
        return;
    avatar.Node().Ensure<AvatarBoneCleaner>().RegisterJiggleBone(
        {jiggleBoneName, slotToWatch, avatar.WornRecipe(slotToWatch)});
}

}
