#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "avatar/screens/AvatarRenderView.h"
#include "avatar/screens/ColorCellView.h"
#include "avatar/screens/RotateView.h"
#include "avatar/view/CharacterView.h"
#include "engine/ui/Slider.h"
#include "store/cells/ItemCellView.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/tabs/TabsController.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

class AvatarCustomizationScreenController;

// The screen on which a player creates or changes an avatar: tabs for body, walks and clothes beside a
// preview figure. Tab 0 is the body, tab 1 the walks; tab 3 also has the hair colours. An instance is shown
// only once. A player who returns from the store finds his choices as he left them.
class AvatarCustomizationScreen final : public ScreenFlow::ScreenBase {
public:
    using ColorCell = Engine::Ref<ColorCellData>;
    using ItemCell = Engine::Ref<ItemSystem::ItemCellData>;

    int _initialTabId = 0;
    Engine::Handle<ACustomizationScreenAppearanceResolver> _appearanceResolver;
    Engine::Handle<BodyData::BodySlotsConfig> _bodySlotsConfig;
    Engine::Handle<Engine::SceneNode> _bodyDataContent;
    Engine::Handle<Engine::SceneNode> _equipmentContent;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<Engine::Slider> _bodyShapeSlider;
    Engine::Handle<ColorDynamicScrollView> _skinToneScrollView;
    Engine::Handle<ColorDynamicScrollView> _hairColorScrollView;
    Engine::Handle<ItemSystem::ItemScrollView> _itemScrollView;
    Engine::Handle<Engine::SceneNode> _hairColorContent;
    Engine::Handle<BodyData::ColorConfigList> _skinToneConfigList;
    Engine::Handle<BodyData::ColorConfigList> _hairColorConfigList;
    // One filter for each tab from 1 on.
    std::vector<Engine::Handle<TagSystem::TagFilter>> _itemFilters;
    Engine::Handle<Engine::UiText> _categoryName;
    Localization::LocalizationKey _skinToneCategoryKey;
    // One camera for each tab.
    std::vector<AvatarCameraTarget> _virtualCameras;
    Engine::Handle<Tools::TweenButton> _submitButton;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Screens::RotateView> _rotateView;
    // The stage for the preview figure, with a CharacterView and an AvatarRenderView.
    Engine::Handle<Engine::SceneNode> _avatarRenderTemplate;
    // The choice between standing, walking and running on tab 1.
    Engine::Handle<UI::Tabs::TabsController> _customAnimationsPreview;
    // Items that match this come first in the lists of clothes.
    Engine::Handle<TagSystem::TagFilter> _orderFilter;

    // --- Events: the player's input ---

    Engine::EventPort<void(float)>& OnBodyShapeChange() { return _onBodyShapeChange; }

    Engine::EventPort<void(const ColorCell&, ColorCellView&)>& OnSkinToneChange() {
        return _onSkinToneChange;
    }

    Engine::EventPort<void(const ColorCell&, ColorCellView&)>& OnHairColorChange() {
        return _onHairColorChange;
    }

    Engine::EventPort<void(ItemSystem::ItemCellView&, const ItemCell&)>& OnItemCellSelected() {
        return _onItemCellSelected;
    }

    Engine::EventPort<void(const TagSystem::TagFilter&, int)>& OnTabChangeToAvatarItem() {
        return _onTabChangeToAvatarItem;
    }

    Engine::EventPort<void(int)>& OnAnimationPreviewChanged() { return _onAnimationPreviewChanged; }

    Engine::EventPort<void()>& OnSubmit() { return _onSubmit; }

    Engine::EventPort<void()>& OnClose() { return _onClose; }

    // --- Contents ---

    // The preview figure. Its avatar becomes ready some frames after the screen.
    const Engine::Handle<Avatar::CharacterView>& CharacterView() const { return _characterView; }

    const Engine::Handle<Screens::AvatarRenderView>& AvatarRenderView() const { return _avatarRenderView; }

    void Init(const std::vector<ColorCell>& skinTones, const std::vector<ColorCell>& hairColors,
        float bodyShapeValue);

    // Shows the items of a tab.
    void GenerateItemScrollData(std::vector<ItemCell> items) {
        _itemScrollView->Generate(std::move(items));
        _itemScrollView->ScrollToBeginning();
    }

    void UpdateSkinToneList() { _skinToneScrollView->RefreshAll(); }

    void UpdateHairColorList() { _hairColorScrollView->RefreshAll(); }

    void UpdateItemList() { _itemScrollView->RefreshAll(); }

    void SetCategoryName(const std::string& name) { _categoryName->SetText(name); }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnDestroyed() override;

private:
    void BuildStage();
    void Subscribe();
    void OnTabChanged(int index);
    void TurnAvatar(float degrees);

    Engine::Handle<Engine::SceneNode> _avatarRenderInstance;
    Engine::Ref<AvatarCustomizationScreenController> _controller;
    Engine::Handle<Avatar::CharacterView> _characterView;
    Engine::Handle<Screens::AvatarRenderView> _avatarRenderView;
    int _tab = 0;
    Engine::Event<void(float)> _onBodyShapeChange;
    Engine::Event<void(const ColorCell&, ColorCellView&)> _onSkinToneChange;
    Engine::Event<void(const ColorCell&, ColorCellView&)> _onHairColorChange;
    Engine::Event<void(ItemSystem::ItemCellView&, const ItemCell&)> _onItemCellSelected;
    Engine::Event<void(const TagSystem::TagFilter&, int)> _onTabChangeToAvatarItem;
    Engine::Event<void(int)> _onAnimationPreviewChanged;
    Engine::Event<void()> _onSubmit;
    Engine::Event<void()> _onClose;
};

}
