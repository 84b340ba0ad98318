/*
 * Turns the events of the customization screen into changes of the model and of the preview
 * figure, and hands the result to the resolver on submit. The model holds the choices; the figure
 * only mirrors them, and SetUpPreview brings it up to date once it has loaded. The handlers for
 * items and body shape follow their changes with BuildCharacter, while the colour handlers do not.
 * Cells are shared with the model, so a list refresh after a change can show the new selection
 * flags.
 */
#include "avatar/screens/AvatarCustomizationScreenController.h"

#include "foundation/services/ServiceLocator.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using namespace Engine;
using CustomWalk::CustomWalkItem;
using ItemSystem::AItem;
using ItemSystem::Avatar::AvatarItem;
using Store::ContentPassStore::StoreHelper;
using TagSystem::TagFilter;

namespace {

constexpr int HORIZONTAL_SPEED_PARAMETER = Animator::Hash("horizontalSpeed");

// The index of the tab whose cells are picked by item type instead of by the tab's filter.
constexpr int WalkTab = 1;

// The speeds for standing, walking and running, in units per second.
constexpr std::array PreviewSpeeds{0.0f, 2.0f, 6.0f};

}

// The model is built before the body runs and looks up the item and profile services, so both must
// be available by then. The removable slots are copied, so a later change to the config has no
// effect here.
AvatarCustomizationScreenController::AvatarCustomizationScreenController(AvatarCustomizationScreen& view,
    const AvatarAppearance& initialAppearance, ACustomizationScreenAppearanceResolver& appearanceResolver,
    const BodyData::BodySlotsConfig& bodySlotsConfig, const ColorConfigList& skinToneConfigList,
    const ColorConfigList& hairColorConfigList, Handle<TagFilter> orderFilter)
    : _view(view)
    , _appearanceResolver(appearanceResolver)
    , _removableSlots(bodySlotsConfig.RemovableBodySlots())
    , _orderFilter(std::move(orderFilter))
    , _model(initialAppearance, skinToneConfigList, hairColorConfigList) {
    using Self = AvatarCustomizationScreenController;
    SetUpPreview(view.LifeToken()).Forget();
    view.Init(_model.SkinToneData(), _model.HairColorData(), _model.SelectedBodyShapeValue());
    view.OnBodyShapeChange().Subscribe(this, &Self::ChangeBodyShape);
    view.OnSkinToneChange().Subscribe(this, &Self::ChangeSkinTone);
    view.OnHairColorChange().Subscribe(this, &Self::ChangeHairColor);
    view.OnItemCellSelected().Subscribe(this, &Self::SelectItem);
    view.OnTabChangeToAvatarItem().Subscribe(this, &Self::ChangeAvatarItemTab);
    view.OnAnimationPreviewChanged().Subscribe(this, &Self::AnimationChanged);
    view.OnSubmit().Subscribe(this, &Self::SubmitProfile);
    view.OnClose().Subscribe(this, &Self::Close);
}

Task<> AvatarCustomizationScreenController::SetUpPreview(CancellationToken screenGone) {
    const Handle<Avatar::CharacterView> preview = _view->CharacterView();
    // The wait also ends when the figure itself is gone, which is why the handle is tested again
    // before use.
    co_await WaitUntil([preview] { return !preview || preview->IsReady(); }, screenGone);
    if (!preview)
        co_return;
    // The model is read only after the wait, so these calls see its latest state. The single build
    // at the end covers all the changes.
    preview->ChangeSkinTone(_model.SelectedSkinColor());
    preview->ChangeHairColor(_model.SelectedHairColor());
    preview->ChangeBodyShape(_model.SelectedBodyShapeValue());
    for (const ItemCell& cell : _model.EquippedItemsData())
        Wear(cell->Item);
    preview->BuildCharacter();
}

// Leaves BuildCharacter to the callers, so that SetUpPreview can put on several items and build
// once. An item skipped here because the figure is not ready is already in the model, where
// SetUpPreview finds it. A walk also brings its own positions for the cameras and their targets.
void AvatarCustomizationScreenController::Wear(const Ref<AItem>& item) {
    if (!IsPreviewReady())
        return;
    _view->CharacterView()->ItemEquipped(item);
    if (const auto* const walk = dynamic_cast<const CustomWalkItem*>(item.Get()))
        _view->AvatarRenderView()->ChangeTargets(
            walk->EditAvatarCameraTarget, walk->EditAvatarCameraPosition);
}

void AvatarCustomizationScreenController::ChangeBodyShape(float value) {
    _model.SetBodyShape(value);
    _view->CharacterView()->ChangeBodyShape(value);
    _view->CharacterView()->BuildCharacter();
}

void AvatarCustomizationScreenController::ChangeSkinTone(const ColorCell& cell, ColorCellView&) {
    _view->CharacterView()->ChangeSkinTone(cell->ColorConfig->Color());
    _model.SetSkinTone(cell);
    _view->UpdateSkinToneList();
}

void AvatarCustomizationScreenController::ChangeHairColor(const ColorCell& cell, ColorCellView&) {
    _view->CharacterView()->ChangeHairColor(cell->ColorConfig->Color());
    _model.SetHairColor(cell);
    _view->UpdateHairColorList();
}

void AvatarCustomizationScreenController::SelectItem(ItemSystem::ItemCellView&, const ItemCell& cell) {
    const auto* const garment = dynamic_cast<const AvatarItem*>(cell->Item.Get());
    // A selected garment comes off if its slot may be empty; in another slot the click changes no
    // selection. A selected walk does not enter this branch, because garment is null, and is
    // equipped again if the player has access to it.
    if (cell->IsSelected && garment) {
        const std::string& slot = garment->WardrobeRecipeReference.SlotType;
        if (std::ranges::find(_removableSlots, slot) != _removableSlots.end()) {
            _model.RemoveEquippedItem(cell);
            _view->CharacterView()->ItemUnequipped(*garment);
        }
    } else if (_model.CanEquipItem(*cell->Item)) {
        _model.AddEquippedItem(cell);
        Wear(cell->Item);
    } else {
        // The click leads to an offer and leaves the selection as it was.
        StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::ItemClick,
            _model.GetOfferIdForItem(cell->Item->Id()),
            {this, &AvatarCustomizationScreenController::OnPurchaseSuccess});
    }
    _view->CharacterView()->BuildCharacter();
    _view->UpdateItemList();
}

// The purchase can finish after the screen has gone, hence the check. The bought item is not put
// on: its cell gets a new pass state, and another click is needed to equip it.
void AvatarCustomizationScreenController::OnPurchaseSuccess() {
    if (!_view)
        return;
    _model.UpdateItemCellData();
    _view->UpdateItemList();
}

void AvatarCustomizationScreenController::ChangeAvatarItemTab(const TagFilter& filter, int index) {
    _view->SetCategoryName(filter.Key.Localize());
    // Without this the figure would keep walking or running while other tabs are shown.
    if (index != WalkTab)
        SetPreviewSpeed(0);
    std::vector<ItemCell> cells;
    std::ranges::copy_if(_model.ItemCellData(), std::back_inserter(cells), [&](const ItemCell& cell) {
        return index == WalkTab ? dynamic_cast<const CustomWalkItem*>(cell->Item.Get()) != nullptr
                                : filter.Match(*cell->Item);
    });
    // Moves the items that match the order filter to the front and keeps the order within both
    // groups: if B and D match in A, B, C, D, the list becomes B, D, A, C.
    if (index != WalkTab && _orderFilter) {
        std::ranges::stable_partition(
            cells, [this](const ItemCell& cell) { return _orderFilter->Match(*cell->Item); });
    }
    _view->GenerateItemScrollData(std::move(cells));
}

// The id is an index into PreviewSpeeds: 2 gives 6.0, while -1 and 3 are ignored. The lower bound
// matters because the cast would turn a negative id into a huge index.
void AvatarCustomizationScreenController::AnimationChanged(int id) {
    if (id >= 0 && id < static_cast<int>(PreviewSpeeds.size()))
        SetPreviewSpeed(PreviewSpeeds[static_cast<std::size_t>(id)]);
}

void AvatarCustomizationScreenController::SetPreviewSpeed(float speed) {
    if (IsPreviewReady())
        _view->CharacterView()->AnimatorWrapper().Animator()->SetFloat(HORIZONTAL_SPEED_PARAMETER, speed);
}

void AvatarCustomizationScreenController::SubmitProfile() {
    _appearanceResolver->SubmitAndCloseScreen(_model.GetAvatarSelectedAppearance());
}

// Bypasses the resolver, so the choices in the model are not submitted.
void AvatarCustomizationScreenController::Close() {
    Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack();
}

}
