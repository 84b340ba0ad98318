#pragma once

#include "avatar/screens/AvatarCustomizationScreen.h"
#include "avatar/screens/AvatarCustomizationScreenModel.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Applies the player's input on the customization screen to the model and to the preview figure. Choices made
// before the figure is ready are applied when it is. The screen owns this controller while it is shown.
class AvatarCustomizationScreenController final : public Engine::Counted {
public:
    AvatarCustomizationScreenController(AvatarCustomizationScreen& view,
        const AvatarAppearance& initialAppearance, ACustomizationScreenAppearanceResolver& appearanceResolver,
        const BodyData::BodySlotsConfig& bodySlotsConfig, const ColorConfigList& skinToneConfigList,
        const ColorConfigList& hairColorConfigList, Engine::Handle<TagSystem::TagFilter> orderFilter);

    const AvatarCustomizationScreenModel& Model() const { return _model; }

private:
    using ColorCell = AvatarCustomizationScreenModel::ColorCell;
    using ItemCell = AvatarCustomizationScreenModel::ItemCell;

    // Dresses the preview figure once it is ready. Ends early if the screen is destroyed.
    Engine::Task<> SetUpPreview(Engine::CancellationToken screenGone);
    // Puts the item on the preview figure, if that is ready.
    void Wear(const Engine::Ref<ItemSystem::AItem>& item);
    void SetPreviewSpeed(float speed);

    bool IsPreviewReady() const { return _view->CharacterView()->IsReady(); }

    void ChangeBodyShape(float value);
    void ChangeSkinTone(const ColorCell& cell, ColorCellView& view);
    void ChangeHairColor(const ColorCell& cell, ColorCellView& view);
    void SelectItem(ItemSystem::ItemCellView& view, const ItemCell& cell);
    // Unlocks the purchased items in the lists.
    void OnPurchaseSuccess();
    void ChangeAvatarItemTab(const TagSystem::TagFilter& filter, int index);
    void AnimationChanged(int id);
    void SubmitProfile();
    void Close();

    const Engine::Handle<AvatarCustomizationScreen> _view;
    const Engine::Handle<ACustomizationScreenAppearanceResolver> _appearanceResolver;
    const std::vector<std::string> _removableSlots;
    const Engine::Handle<TagSystem::TagFilter> _orderFilter;
    AvatarCustomizationScreenModel _model;
};

}
