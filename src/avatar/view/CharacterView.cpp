#include "avatar/view/CharacterView.h"

#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;
using AvatarAssembly::AssembledAvatar;
using CustomWalk::CustomWalkItem;
using ItemSystem::ItemService;
using ItemSystem::Avatar::AAvatarItemBase;
using ItemSystem::Avatar::AvatarItem;
using ItemSystem::Holdables::HoldableSlotAttachment;
using Utils::ServiceLocator;
using Utils::PrefsHandlers::QualitySettingsPrefs;

void CharacterView::OnCreated() {
    _avatar = GetInChildren<AssembledAvatar>();
    if (!_avatar)
        _avatar = Copy(*_avatarTemplate, Node());
    _avatar->CharacterCreated().Subscribe(this, [this](AssembledAvatar&) { OnCharacterCreated(); });
    _avatar->CharacterUpdated().Subscribe(this, [this](AssembledAvatar&) { OnCharacterUpdated(); });
    // The first race is always "Adam", whatever the default race is: a walk that needs another one sets it.
    _avatar->ChangeRace("Adam");
    _animationEventDispatcher = _avatar->Node().Add<AvatarSFX::PlayerAnimationEventDispatcher>();
    _glide = _avatar->Node().Add<FigureGlide>();
    if (_interactionProgressBar)
        _interactionProgressBar->OnClosePressed().Subscribe(this, &CharacterView::OnProgressClosed);
    QualitySettingsPrefs::HighQualitySettingsChanged().Subscribe(this, &CharacterView::OnHighQualityChanged);
    OnHighQualityChanged(QualitySettingsPrefs::HighQuality());
}

void CharacterView::OnDestroyed() {
    if (_animator && _movementAnimationModule)
        _movementAnimationModule->State().Unbind(*_animator);
}

void CharacterView::OnHighQualityChanged(bool isHigh) {
    if (_shadowDecalProjector)
        _shadowDecalProjector->SetEnabled(!isHigh);
}

void CharacterView::OnCharacterCreated() {
    _renderer = GetInChildren<SkinnedMeshRenderer>();
    ApplyCurrentSkinColor();
    _renderer->Node().SetLayer(Node().Layer());
    Log::Guard([this] { InitializeSlotAttachments(); }, this);
    _animator = GetInChildren<Engine::Animator>();
    _movementAnimationModule->State().Bind(*_animator);
    _animatorWrapper->Initialize(*_animator);
    _deadAnimationState.Bind(*_animator);
    _isReady = true;
    _isDressed = _avatar->IsDressed();
    WaitForClothes().Forget();
    _rigging = GetInChildren<Player::PlayerRigging>();
    _onAvatarReady.Raise();
}

void CharacterView::OnCharacterUpdated() {
    _isDressed = true;
    ShowBody();
    _animatorWrapper->OnRebind();
    _onAvatarUpdated.Raise();
}

Task<> CharacterView::WaitForClothes() {
    ShowBody();
    co_await RealDelay(LongestWaitForClothes, LifeToken());
    _isDressed = true;
    ShowBody();
}

void CharacterView::ShowBody() const {
    if (_renderer)
        _renderer->Node().SetActive(_isDressed && _isBodyVisible);
}

void CharacterView::InitializeSlotAttachments() {
    _holdableAttachmentBones.Clear();
    for (const auto& [attachment, path] : _holdableAttachmentBoneNames) {
        const Handle<SceneNode> bone = Node().FindPath(path);
        if (!bone) {
            throw InvalidOperationError(
                Format("[CharacterView] Could not find {0} slot parent", EnumeratorName(attachment)));
        }
        _holdableAttachmentBones.Set(attachment, bone);
        if (_holdableSlot || !_holdableSlotTemplate)
            continue;
        _holdableSlot = Copy(*_holdableSlotTemplate, bone);
        UpdateSlotAttachment(attachment);
    }
}

void CharacterView::UpdateSlotAttachment(HoldableSlotAttachment attachment) {
    const Handle<SceneNode>& bone = _holdableAttachmentBones.At(attachment);
    _holdableSlot->Node().SetParent(bone.Get());
    _holdableSlot->Transform().SetLocalPosition({});
    _holdableSlot->Transform().SetLocalEuler({});
}

// Each call gets its own subscription, so that it runs in order with the other handlers of the event.
void CharacterView::Defer(std::function<void()> call) {
    if (_isReady) {
        call();
        return;
    }
    _deferred.push_back(std::move(call));
    _onAvatarReady.Subscribe(this, &CharacterView::RunDeferred);
}

void CharacterView::RunDeferred() {
    _onAvatarReady.Unsubscribe(this, &CharacterView::RunDeferred);
    const std::function<void()> call = std::move(_deferred.front());
    _deferred.pop_front();
    call();
}

Vector3 CharacterView::AttachmentOffset() const {
    const Ref<CustomWalkItem>& walk = CurrentCustomWalk.Value();
    return walk ? walk->AttachmentOffset : Vector3(0);
}

void CharacterView::EquipItems(std::vector<int> items, bool ignoreCustomWalk) {
    Defer([this, items = std::move(items), ignoreCustomWalk] {
        // An avatar may become ready while the game shuts down, when the services are gone.
        const Ref<ItemService> service = ServiceLocator::TryGet<ItemService>();
        if (!service)
            return;
        const auto worn = service->GetItemsOfType<AAvatarItemBase>(items);
        for (const auto& [slot, item] : OrderedMap(_currentItems)) {
            const auto isInSlot = [&slot](const Ref<AAvatarItemBase>& other) {
                return other->WardrobeRecipeReference.SlotType == slot;
            };
            if (std::ranges::none_of(worn, isInSlot))
                ItemUnequipped(*item);
        }
        for (const Ref<AAvatarItemBase>& item : worn)
            PutOn(item);
        if (ignoreCustomWalk)
            return;
        const auto walks = service->GetItemsOfType<CustomWalkItem>(items);
        if (!walks.empty())
            Equip(walks.front());
    });
}

void CharacterView::ApplyItems(std::vector<int> items) {
    Defer([this, items = std::move(items)] {
        const Ref<ItemService> service = ServiceLocator::TryGet<ItemService>();
        if (!service)
            return;
        for (const auto& item : service->GetItemsOfType<AAvatarItemBase>(items))
            PutOn(item);
    });
}

void CharacterView::ItemEquipped(const Ref<ItemSystem::AItem>& item) {
    if (auto* const clothes = dynamic_cast<AvatarItem*>(item.Get()))
        PutOn(Ref<AAvatarItemBase>(clothes));
    else if (auto* const walk = dynamic_cast<CustomWalkItem*>(item.Get()))
        Equip(Ref<CustomWalkItem>(walk));
}

void CharacterView::ItemUnequipped(const AAvatarItemBase& item) {
    const std::string& slot = item.WardrobeRecipeReference.SlotType;
    _currentItems.Remove(slot);
    _avatar->ClearSlot(slot);
}

void CharacterView::PutOn(const Ref<AAvatarItemBase>& item) {
    const auto& recipe = item->WardrobeRecipeReference;
    _currentItems.Set(recipe.SlotType, item);
    _avatar->SetSlot(recipe.SlotType, recipe.WardrobeRecipeName);
}

void CharacterView::Equip(const Ref<CustomWalkItem>& item) {
    const Ref<CustomWalkItem>& current = CurrentCustomWalk.Value();
    if (current && current->Id() == item->Id())
        return;
    CurrentCustomWalk.SetValue(item);
    _animatorWrapper->ApplySimpleOverride(*item->Animation());
    _avatar->ChangeRace(item->CustomRaceName.empty() ? _defaultRaceName : item->CustomRaceName);
}

void CharacterView::BuildCharacter() {
    Defer([this] { _avatar->BuildCharacter(); });
}

void CharacterView::ChangeDna(const ProfileSystem::Dna& dna) {
    Defer([this, dna] {
        ChangeSkinTone(Color(dna.SkinTone));
        ChangeHairColor(Color(dna.HairColor));
    });
}

void CharacterView::ChangeSkinTone(const Color& color) {
    _skin = color;
    ApplyCurrentSkinColor();
}

void CharacterView::ChangeHairColor(const Color& color) {
    _hairColor = color;
    ApplyCurrentHairColor();
}

void CharacterView::ApplyCurrentSkinColor() {
    static const int property = ShaderPropertyId("_SkinColor");
    ApplyColor(property, _skin);
}

void CharacterView::ApplyCurrentHairColor() {
    static const int property = ShaderPropertyId("_HairColor");
    ApplyColor(property, _hairColor);
}

void CharacterView::ApplyColor(int property, const Color& color) {
    if (!_renderer)
        return;
    _colorOverrides.SetColor(property, color);
    _renderer->SetPropertyBlock(_colorOverrides);
}

void CharacterView::SetBodyVisible(bool isVisible) {
    _isBodyVisible = isVisible;
    ShowBody();
}

void CharacterView::AvatarVisibilityChanged(bool isVisible) {
    if (isVisible == _hidden)
        SetBodyVisible(isVisible);
}

void CharacterView::HideBlobShadows() {
    if (_shadow && !_hidden)
        _shadow->SetActive(false);
}

void CharacterView::ShowBlobShadows() {
    if (_shadow && !_hidden)
        _shadow->SetActive(true);
}

void CharacterView::GlideToNextPlace() {
    if (_isReady)
        _glide->Begin();
}

void CharacterView::StartInteractionProgress(float totalTime, Callback<void()> onClose) {
    _onProgressClosed = std::move(onClose);
    _interactionProgressBar->StartProgress(totalTime);
}

void CharacterView::CloseProgressBar() {
    _onProgressClosed = {};
    _interactionProgressBar->CloseProgress();
}

void CharacterView::OnProgressClosed() {
    if (const Callback<void()> onClose = std::exchange(_onProgressClosed, {}))
        onClose();
}

void CharacterView::StartShooterMode(const ItemSystem::Weapon::WeaponItem& item, float transitionTime) {
    _isShooting = true;
    _rigging->StartShooterMode(item, transitionTime);
}

void CharacterView::LeaveShooterMode() {
    _isShooting = false;
    _rigging->LeaveShooterMode();
}

}
