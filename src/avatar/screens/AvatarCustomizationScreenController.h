#pragma once

#include "avatar/screens/AvatarCustomizationScreen.h"
#include "avatar/screens/AvatarCustomizationScreenModel.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Turns what the player does on the customization screen into choices, and shows them on the figure. What is
// chosen before the figure is there shows when it comes. The screen holds it for as long as it is shown.
class AvatarCustomizationScreenController final : public Engine::Counted {
public:
    AvatarCustomizationScreenController(AvatarCustomizationScreen& view,
        ACustomizationScreenAppearanceResolver& appearanceResolver,
        const BodyData::BodySlotsConfig& bodySlotsConfig, const ColorConfigList& skinToneConfigList,
        const ColorConfigList& hairColorConfigList, Engine::Handle<TagSystem::TagFilter> orderFilter);

    const AvatarCustomizationScreenModel& Model() const { return _model; }

private:
    using ColorCell = AvatarCustomizationScreenModel::ColorCell;
    using ItemCell = AvatarCustomizationScreenModel::ItemCell;

    // Ends when the figure is dressed, or with the screen.
    Engine::Task<> SetUpPreview(Engine::CancellationToken screenGone);
    // Shows the item on the figure, if that is there.
    void Wear(const Engine::Ref<ItemSystem::AItem>& item);
    void SetPreviewSpeed(float speed);

    bool IsPreviewReady() const { return _view->CharacterView()->IsReady(); }

    void ChangeBodyShape(float value);
    void ChangeSkinTone(const ColorCell& cell, ColorCellView& view);
    void ChangeHairColor(const ColorCell& cell, ColorCellView& view);
    void SelectItem(ItemSystem::ItemCellView& view, const ItemCell& cell);
    // Something from the lists is the player's now.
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
