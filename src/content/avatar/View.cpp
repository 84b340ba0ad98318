/*
 * Puts a person together under one node: figure, rigging, progress bar and shadow, all linked to
 * the CharacterView that is returned. Dress gives an assembled avatar fixed clothes and colours
 * instead.
 */
#include "content/avatar/View.h"

#include "content/avatar/Anatomy.h"
#include "content/avatar/Figure.h"
#include "content/avatar/ProgressBar.h"
#include "content/avatar/Rigging.h"
#include "content/building/RoomLight.h"

namespace Content::Avatar {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Animation::MovementAnimationModule;
using Quenlow::Zimbary::Gameplay::Avatar::CharacterView;
using Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableSlotAttachment;

CharacterView& BuildView(SceneNode& view, SceneNode& velocityProvider, SceneNode& groundingInfoProvider) {
    view.Transform().SetLocalScale(Vector3(FigureScale));
    auto& movement = view.Add<MovementAnimationModule>();
    movement._defaultVelocityProvider = velocityProvider;
    movement._defaultGroundingInfoProvider = groundingInfoProvider;
    auto& character = view.Add<CharacterView>();
    character._movementAnimationModule = movement;
    character._defaultSize = Vector3(FigureScale);
    SceneNode& figure = view.AddChild("Figure");
    BuildFigure(figure);
    // Needs the finished figure, as does AddRigging, which looks up bones by name and uses them
    // without a check. Inactive objects are searched too.
    figure.Add<LitByRooms>()._renderer = figure.GetInChildren<SkinnedMeshRenderer>(Inactive::Included);
    AddRigging(figure);
    character._interactionProgressBar = AddProgressBar(view);
    SceneNode& shadow = view.AddChild("Shadow");
    character._shadow = shadow;
    character._shadowDecalProjector = shadow.Add<DecalProjector>();
    // These paths start at the view, so they must change along with the name of the "Figure"
    // child.
    character._holdableAttachmentBoneNames.Set(
        HoldableSlotAttachment::Hand, "Figure/" + PathOf(Bone::RightHand) + "/Grip");
    character._holdableAttachmentBoneNames.Set(
        HoldableSlotAttachment::Waist, "Figure/" + PathOf(Bone::Hips) + "/Belt");
    return character;
}

void Dress(AvatarAssembly::AssembledAvatar& avatar, const Looks& looks) {
    for (const auto& [slot, recipe] : looks.Worn)
        avatar.SetSlot(slot, recipe);
    // Builds once, after all slots are set.
    avatar.BuildCharacter();
    // The present values are fetched, changed and written back, so that others in the block are
    // kept.
    ShaderValues colors = avatar._renderer->PropertyBlock();
    colors.SetColor(ShaderPropertyId("_SkinColor"), looks.Skin);
    colors.SetColor(ShaderPropertyId("_HairColor"), looks.Hair);
    avatar._renderer->SetPropertyBlock(std::move(colors));
}

}
