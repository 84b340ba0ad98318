#include "things/thumbnails/ItemStage.h"

#include "engine/content/ContentStore.h"
#include "things/thumbnails/IDeferredMeshes.h"
#include "world/entities/AColorableView.h"
#include "world/items/HoldableItem.h"
#include "world/items/HouseItem.h"
#include "world/items/VehicleItem.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

using namespace Engine;
using Gameplay::Animation::PlayerOverrideTypes;
using Gameplay::CustomWalk::CustomWalkItem;
using Gameplay::Entities::AColorableView;
using Gameplay::Entities::Behaviours::EntityBehaviour;
using Gameplay::Gestures::GestureItem;
using Gameplay::ItemSystem::Avatar::AvatarItem;
using Gameplay::ItemSystem::Holdables::HoldableItem;
using Gameplay::ItemSystem::Houses::HouseItem;
using Gameplay::ItemSystem::Vehicles::VehicleItem;

namespace {

constexpr float WalkingSpeed = 2;
constexpr Color SkinTone(0.94f, 0.76f, 0.63f);
constexpr Color HairColor(0.4f, 0.26f, 0.12f);

// Copies the visible meshes of a template, without any other components.
void CopyMeshes(SceneNode& parent, const SceneNode& original) {
    if (!original.IsActiveSelf())
        return;
    SceneNode& node = parent.AddChild(original.Name());
    node.Transform().SetLocalPosition(original.Transform().LocalPosition());
    node.Transform().SetLocalRotation(original.Transform().LocalRotation());
    node.Transform().SetLocalScale(original.Transform().LocalScale());
    const Handle<MeshRenderer> shown = original.Get<MeshRenderer>();
    if (shown && shown->IsEnabled()) {
        auto& renderer = node.Add<MeshRenderer>();
        renderer.SetMesh(shown->Mesh());
        renderer.SetSharedMaterials(shown->SharedMaterials());
        renderer.SetPropertyBlock(shown->PropertyBlock());
    }
    for (const Handle<SceneNode>& child : original.Children())
        CopyMeshes(node, *child);
}

// Scales the thing so that the diagonal of its bounds is 1, and centres it on its parent.
void FitToUnitSize(SceneNode& thing) {
    std::optional<Bounds> all;
    for (const Handle<MeshRenderer>& renderer : thing.GetAllInChildren<MeshRenderer>()) {
        if (!renderer->Mesh())
            continue;
        if (all)
            all->Include(renderer->Bounds());
        else
            all = renderer->Bounds();
    }
    if (!all || all->Extents == Vector3(0))
        return;
    const Vector3 anchor = thing.Parent()->Transform().Position();
    const Vector3 middle = all->Center - thing.Transform().Position();
    const float scale = 1 / glm::length(all->Size());
    thing.Transform().SetLocalScale(thing.Transform().LocalScale() * scale);
    thing.Transform().SetPosition(anchor - middle * scale);
}

}

void SetLayerAllChildren(SceneNode& root, int layer) {
    root.VisitTree([layer](const SceneNode& node) {
        const_cast<SceneNode&>(node).SetLayer(layer);
        return false;
    });
}

void ItemStage::OnCreated() {
    for (const ThumbnailCameraPositionConfig& framing : _config->_configs) {
        const Handle<SceneNode> bone = _character->Node().FindDescendant(framing._boneName);
        if (!bone)
            throw KeyNotFoundError("The avatar has no bone '" + framing._boneName + "'.");
        _boneTransforms.Set(framing._name, bone->Transform());
        _cameraConfigs.Set(framing._name, framing);
    }
    _character->OnAvatarUpdated().Subscribe(this, [this] { ++_updates; });
    _character->OnAvatarReady().Subscribe(this, [this] {
        _character->ChangeSkinTone(SkinTone);
        _character->ChangeHairColor(HairColor);
        WearOutfit();
        // The character must not blink in the picture.
        _character->Animator()->SetLayerWeight(_character->Animator()->LayerIndex("Face"), 0);
    });
}

void ItemStage::OnDestroyed() {
    _cancellation.Cancel();
}

Task<> ItemStage::Show(Ref<AItem> item) {
    _cancellation.Cancel();
    _cancellation = {};
    const CancellationToken cancellationToken = _cancellation.Token();
    if (!item)
        co_return;
    if (dynamic_cast<AvatarItem*>(item.Get()) || dynamic_cast<CustomWalkItem*>(item.Get()) ||
        dynamic_cast<GestureItem*>(item.Get()))
        co_await SetupCharacterItem(item, cancellationToken);
    else if (const auto* const vehicle = dynamic_cast<VehicleItem*>(item.Get()))
        co_await SetupThing(vehicle->ObjectTemplate, vehicle->DefaultColor, cancellationToken);
    else if (const auto* const house = dynamic_cast<HouseItem*>(item.Get()))
        co_await SetupThing(house->ObjectTemplate, house->DefaultColor, cancellationToken);
    else if (const auto* const holdable = dynamic_cast<HoldableItem*>(item.Get()))
        co_await SetupThing(holdable->ObjectTemplate, std::nullopt, cancellationToken);
    UpdateCamera(*item);
}

Task<> ItemStage::SetupCharacterItem(Ref<AItem> item, CancellationToken cancellationToken) {
    ReleaseCurrentInstance();
    ShowCharacter(true);
    co_await WaitUntil([this] { return _character->IsReady(); }, cancellationToken);
    if (!_keepsClothes)
        WearOutfit();
    _character->ItemEquipped(item);
    _character->BuildCharacter();
    const int before = _updates;
    co_await WaitUntil([this, before] { return _updates > before; }, cancellationToken);
    const auto* const gesture = dynamic_cast<GestureItem*>(item.Get());
    _character->Animator()->SetEnabled(true);
    Pose(gesture ? gesture->Animation().Get() : nullptr,
        dynamic_cast<CustomWalkItem*>(item.Get()) ? WalkingSpeed : 0);
    // The character keeps its pose until the picture is taken.
    _character->Animator()->SetEnabled(false);
}

void ItemStage::WearOutfit() {
    for (const auto& [slot, bone] : _boneTransforms) {
        if (const auto worn = _character->GetCurrentItemOnSlot(slot))
            _character->ItemUnequipped(*worn);
    }
    for (const Ref<AItem>& item : _outfit)
        _character->ItemEquipped(item);
    _character->BuildCharacter();
}

Task<> ItemStage::SetupThing(Asset thing, std::optional<Color> color, CancellationToken cancellationToken) {
    ShowCharacter(false);
    ReleaseCurrentInstance();
    const Loading<Ref<SceneNode>> loading = Part<ContentStore>().Load<SceneNode>(thing.RuntimeKey());
    const Ref<SceneNode> original = co_await loading.Result;
    loading.Handle.Release();
    for (const Handle<IDeferredMeshes>& meshes :
        original->GetAllInChildren<IDeferredMeshes>(Inactive::Included))
        co_await meshes->Show();
    cancellationToken.ThrowIfCancelled();
    const Handle<AColorableView> colorable = original->Get<AColorableView>();
    if (color && colorable)
        colorable->SetColor(*color);
    SceneNode& instance = Node().AddChild(original->Name());
    _currentInstance = instance;
    CopyMeshes(instance, *original);
    FitToUnitSize(instance.Child(0));
    SetLayerAllChildren(instance, Part<Layers>().Find(LayerName));
}

void ItemStage::ShowCharacter(bool isVisible) {
    _character->GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->SetEnabled(isVisible);
}

void ItemStage::Pose(Gesture* gesture, float speed) {
    constexpr float Step = 1.0f / 30;
    constexpr float MaximalTime = 6;
    Animator& animator = *_character->Animator();
    auto& skeleton = animator.Node().Require<Skeleton>();
    const auto advanceUntil = [&](const auto& isReached) {
        for (float time = 0; time < MaximalTime && !isReached(); time += Step)
            animator.Advance(Step, skeleton);
    };
    _character->AnimatorWrapper().SetOverrideParameter(PlayerOverrideTypes::Gestures, nullptr);
    animator.SetFloat(Animator::Hash("horizontalSpeed"), speed);
    animator.Advance(Step, skeleton);
    advanceUntil([&] { return !animator.IsInTransition() && animator.CurrentState()->Tag != "Gesture"; });
    if (!gesture)
        return;
    _character->AnimatorWrapper().SetOverrideParameter(PlayerOverrideTypes::Gestures, gesture);
    advanceUntil([&] {
        const AnimatorStateInfo state = *animator.CurrentState();
        return !animator.IsInTransition() && state.Tag == "Gesture" && state.NormalizedTime >= 0.5f;
    });
}

void ItemStage::ReleaseCurrentInstance() {
    if (const Handle<SceneNode> instance = std::exchange(_currentInstance, nullptr))
        DestroyNow(*instance);
}

void ItemStage::UpdateCamera(const AItem& item) {
    if (const auto* const clothes = dynamic_cast<const AvatarItem*>(&item)) {
        const std::string& slot = clothes->WardrobeRecipeReference.SlotType;
        Frame(_cameraConfigs.At(slot), *_boneTransforms.At(slot));
    } else if (dynamic_cast<const GestureItem*>(&item) || dynamic_cast<const CustomWalkItem*>(&item)) {
        Frame(_gesturesCameraConfig, _character->Transform());
    } else if (!_currentInstance) {
        return;
    } else if (dynamic_cast<const VehicleItem*>(&item)) {
        Frame(_vehicleCameraConfig, _currentInstance->Transform());
    } else if (dynamic_cast<const HouseItem*>(&item)) {
        Frame(_houseCameraConfig, _currentInstance->Transform());
    } else if (dynamic_cast<const HoldableItem*>(&item)) {
        Frame(_holdablesCameraConfig, _currentInstance->Transform());
    }
}

void ItemStage::Frame(const ThumbnailCameraPositionConfig& framing, const Engine::Transform& anchor) {
    const Vector3 eye = anchor.Position() + framing._offsetPosition * framing._zoom;
    const Vector3 watched = anchor.Position() + framing._offsetTrack;
    _renderCam->SetPlacement(eye, LookRotation(watched - eye));
}

}
