/*
 * Puts together the scene nodes of a person and the material that body and clothes share.
 * BuildFigure hangs the renderer, the skeleton at its rest points, the attachment points, the
 * jiggling part and the animator on the root. FigureMaterial makes its material at the first call
 * and keeps it in Look, so that later figures get the same one.
 */
#include "content/avatar/Figure.h"

#include "animation/Animator.h"
#include "avatar/assembly/AssembledAvatar.h"
#include "avatar/meshes/AvatarJiggleBones.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Controller.h"
#include "content/avatar/Wardrobe.h"
#include "engine/core/Runtime.h"

namespace Content::Avatar {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Avatar::AvatarJiggleBones;

namespace {

struct Look {
    Ref<Material> Figure;
};

Ref<Shader> MakeShader() {
    using enum ShaderPropertyType;
    auto shader = Make<Shader>("Figure", ShaderKind::Lit,
        std::vector<std::pair<std::string, ShaderPropertyType>>{
            {"_SkinColor", Color}, {"_HairColor", Color}, {"_RoomLight", Float}},
        R"(
    // How much the colours of skin and hair tint the surface.
    vec2 tint = s.Coordinates;
    s.Color.rgb *= mix(vec3(1), _SkinColor.rgb, tint.x) * mix(vec3(1), _HairColor.rgb, tint.y);
    // Warm ambient light where no sun comes, as in houses.
    s.Ambient *= mix(vec3(1.26, 1.19, 1.13), vec3(1), min(s.Sun, vec3(1)));
    // By night, rooms are brighter than the sky.
    s.Ambient = max(s.Ambient, _RoomLight * vec3(0.76, 0.72, 0.67) * (0.93 + 0.07 * s.Normal.y));
    // A soft rim light.
    float rim = 1.0 - max(dot(s.Normal, normalize(Eye.xyz - s.Position)), 0.0);
    s.Ambient += 0.25 * rim * rim * rim;)");
    // The shader multiplies by these in proportion to the texture coordinates: where x is 1, the
    // grey scales the surface to 0.75, and where x is 0 it changes nothing.
    shader->Defaults().SetColor(ShaderPropertyId("_SkinColor"), {0.75f, 0.75f, 0.75f});
    shader->Defaults().SetColor(ShaderPropertyId("_HairColor"), Color::Black);
    return shader;
}

}

const Ref<Material>& FigureMaterial() {
    // This is a reference, so that the assignment below fills the stored Look and the next call
    // finds the material there.
    Ref<Material>& material = Part<Look>().Figure;
    if (!material)
        material = Make<Material>(MakeShader());
    return material;
}

void BuildFigure(SceneNode& root) {
    auto& avatar = root.Add<AvatarAssembly::AssembledAvatar>();
    avatar._wardrobe = AssetOf(BuildWardrobe);
    avatar._renderer = root.AddChild("Body").Add<SkinnedMeshRenderer>();
    avatar._renderer->SetSharedMaterial(FigureMaterial());
    std::vector<SceneNode*> bones;
    for (std::size_t i = 0; i < BoneCount; ++i) {
        const auto bone = static_cast<Bone>(i);
        const auto parent = ParentOf(bone);
        // A parent must come before its children in the order of Bone, since its node is looked up
        // among those already pushed. A bone without a parent hangs on the root itself.
        SceneNode& node = (parent ? *bones[Number(*parent)] : root).AddChild(std::string(NameOf(bone)));
        node.Transform().SetLocalPosition(RestPointOf(bone));
        bones.push_back(&node);
    }
    // The attachment points for things in the hand and at the belt. The grip's up axis points to the thumb.
    SceneNode& grip = bones[Number(Bone::RightHand)]->AddChild("Grip");
    grip.Transform().SetLocalPosition({-0.035f, -0.105f, 0.01f});
    grip.Transform().SetLocalEuler({90, 0, 0});
    bones[Number(Bone::Hips)]->AddChild("Belt").Transform().SetLocalPosition({0.21f, 0.02f, 0.02f});
    auto& bobble = root.Add<AvatarJiggleBones>();
    bobble.jiggleBoneName = "Bobble";
    bobble.deleteBoneWithSlot = true;
    bobble.slotToWatch = "Hat";
    // Both events lead to AddJiggle, so a hat that comes with a later update is handled like one
    // worn from the start.
    avatar.CharacterCreated().Subscribe(&bobble, &AvatarJiggleBones::AddJiggle);
    avatar.CharacterUpdated().Subscribe(&bobble, &AvatarJiggleBones::AddJiggle);
    root.Add<Animator>().SetController(AssetOf(BuildController));
}

}
