#include "avatar/TestAvatar.h"

#include "avatar/animation/PlayerOverrideExitState.h"
#include "avatar/animation/PlayerSafeState.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/IEntityPartController.h"

using namespace Engine;
using namespace AvatarAssembly;
using namespace Quenlow::Zimbary::Gameplay;
using Animation::PlayerOverrideExitState;
using Animation::PlayerOverrideTypes;
using QLCore::Animator::PlayerSafeState;
using Quenlow::AnimatorExtras::OverrideParameters;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::Zimbary::Gameplay::Avatar::CharacterView;
using Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableSlotAttachment;

Piece Triangle(std::string bone, float height, std::string region) {
    Piece piece;
    piece.Positions = {{0, height, 0}, {0, height, 1}, {1, height, 0}};
    piece.Normals.assign(3, Axis::Up);
    piece.Coordinates.assign(3, {});
    piece.Colors.assign(3, {});
    piece.Weights.assign(3, {{1}, {1}});
    piece.Indices = {0, 1, 2};
    piece.Bones = {"Hips", std::move(bone)};
    piece.BindPoses.assign(2, Matrix4(1));
    piece.Region = std::move(region);
    return piece;
}

void BuildWardrobe(Wardrobe& wardrobe) {
    wardrobe.AddRace("Adam",
        [] { return Race{{Triangle("Hips", 1), Triangle("Head", 2, "Scalp")}, {{"Head", {{0, 1, 0}}}}}; });
    wardrobe.AddRace("Tall", [] { return Race{{Triangle("Hips", 3)}, {{"Head", {{0, 2, 0}}}}}; });
    wardrobe.AddRecipe("Shirt", [] { return Recipe{{Triangle("Hips", 4)}}; });
    wardrobe.AddRecipe("Cap", [] {
        return Recipe{{Triangle("Tassel", 5)}, {"Scalp", "Curls"}, {{"Tassel", "Head", {{0, 0, 1}}}}};
    });
    wardrobe.AddRecipe("Hair", [] { return Recipe{{Triangle("Head", 6), Triangle("Head", 7, "Curls")}}; });
    wardrobe.AddRecipe("Torn", []() -> Recipe { throw InvalidOperationError("It came apart."); });
}

void BuildAvatar(SceneNode& root) {
    root.SetName("Avatar");
    auto& avatar = root.Add<AssembledAvatar>();
    avatar._wardrobe = AssetOf(&BuildWardrobe);
    avatar._renderer = root.AddChild("Body").Add<SkinnedMeshRenderer>();
    root.AddChild("Hips").AddChild("Head");
    root.Add<Animator>().SetController(AssetOf(&BuildClips));
}

std::vector<float> HeightsOf(const AssembledAvatar& avatar) {
    std::vector<float> heights;
    const std::vector<Vector3>& positions = avatar._renderer->Mesh()->Positions();
    for (std::size_t i = 0; i < positions.size(); i += 3)
        heights.push_back(positions[i].y);
    return heights;
}

Ref<AnimationClip> Still(std::string name, float x, bool isLooping) {
    const auto clip = Make<AnimationClip>();
    clip->SetName(std::move(name));
    clip->Move("Hips", {{0, {x, 0, 0}}});
    clip->SetLooping(isLooping);
    return clip;
}

namespace {

constexpr int None = OverrideParameters::None;

// A layer for a category of clips that can be replaced. It rests until a variant is chosen, which plays once
// for a second, or permanently. The categories of held things have only permanent ones.
void AddCategory(AnimatorController& controller, PlayerOverrideTypes category, const std::string& name) {
    const std::string changeState = name + "ChangeState";
    const bool hasVariants = category != PlayerOverrideTypes::HoldableHoldArm &&
                             category != PlayerOverrideTypes::HoldableHoldUpperBody;
    controller.AddInt(name, None);
    controller.AddBool(changeState);
    AnimatorLayer& layer = controller.AddLayer(name).SetWeight(0);
    AnimatorState& rest = layer.AddState("Rest");
    rest.Add<PlayerSafeState>([category](PlayerSafeState& behaviour) { behaviour._category = category; });
    rest.To(rest).If(changeState);
    for (const int variant : {0, 1, 2}) {
        const bool isOnce = hasVariants && variant == 0;
        AnimatorState& state = layer.AddState(Format("{0}", variant)).Play(*Still(name, 0, !isOnce));
        rest.To(state).IfEqual(name, variant).IfNot(changeState);
        state.To(rest).If(changeState);
        state.To(rest).IfEqual(name, None);
        if (isOnce)
            state.To(rest).After(1);
        state.Add<PlayerOverrideExitState>([category, isOnce](PlayerOverrideExitState& behaviour) {
            behaviour._category = category;
            behaviour._shouldAutoReset = isOnce;
        });
    }
}

class HandSlot final : public SlotSystem::BaseSlot, public Entities::IEntityPartController {
public:
    std::vector<Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override {
        return {Make<Entities::Components::SlotComponent>(Transform(), nullptr)};
    }
};

void BuildHand(SceneNode& root) {
    root.Add<HandSlot>();
}

}

void BuildClips(AnimatorController& controller) {
    controller.AddFloat("horizontalSpeed");
    controller.AddFloat("speed");
    controller.AddBool("Dead");
    AnimatorLayer& layer = controller.AddLayer("Base");
    for (const auto& [clip, name] : EnumeratorsOf<PlayerClips>()) {
        const std::string state(name);
        layer.AddState(state).Play(*Still(state, 10 + static_cast<float>(clip)));
    }
    for (const auto& [category, name] : EnumeratorsOf<PlayerOverrideTypes>())
        AddCategory(controller, category, std::string(name));
}

void BuildView(SceneNode& root) {
    auto& view = root.Add<CharacterView>();
    view._avatarTemplate = TemplateOf<AssembledAvatar>(BuildAvatar);
    view._movementAnimationModule =
        root.Add<Quenlow::Zimbary::Gameplay::Animation::MovementAnimationModule>();
    view._holdableSlotTemplate = TemplateOf<SlotSystem::BaseSlot>(BuildHand);
    view._holdableAttachmentBoneNames = {
        {HoldableSlotAttachment::Hand, "Avatar/Hips/Head"}, {HoldableSlotAttachment::Waist, "Avatar/Hips"}};
}
