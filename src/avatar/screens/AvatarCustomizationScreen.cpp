/*
 * Sets up the preview stage, turns the player's input into events for the controller, and switches
 * contents and camera with the tabs. The order in Show matters: the stage comes first, so that the
 * figure exists when the controller is made, and the tabs start last, when the subscriptions are
 * in place. Hide saves the look and the tab in a LatestChoice outside the screen, and a later
 * instance starts from it if the player comes back from the store.
 */
#include "avatar/screens/AvatarCustomizationScreen.h"

#include "avatar/screens/AvatarCustomizationScreenController.h"
#include "engine/scene/Template.h"
#include "store/screens/StoreHelper.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using namespace Engine;
using ItemSystem::ItemCellView;
using Store::ContentPassStore::StoreHelper;

namespace {

// Far above the world, so that nothing of the world is in view.
constexpr Vector3 StagePosition(0, 1000, 0);

constexpr int BodyTab = 0;
constexpr int WalkTab = 1;
constexpr int HairTab = 3;

// What the player had chosen when he last left a screen of this kind.
struct LatestChoice {
    AvatarAppearance Appearance;
    int Tab = BodyTab;
};

// Forwards the selection of each cell in a list to an event of the screen.
template <class List, class Event>
void Forward(List& list, AvatarCustomizationScreen& screen, Event& event) {
    using View = std::remove_cvref_t<decltype(*list._template)>;
    // The event is captured by reference, so it must live as long as the subscription; the events
    // passed here are members of the same screen.
    list.SubscribeToCells(
        &View::OnSelect, &screen, [&event](auto&&... arguments) { event.Raise(arguments...); });
}

}

Routine AvatarCustomizationScreen::Show(ScreenFlow::ScreenArguments) {
    const LatestChoice& latest = Part<LatestChoice>();
    // Until this routine has ended, the screen from which the player comes counts as the current one.
    const bool isReturn = StoreHelper::IsStoreShown();
    BuildStage();
    _controller = Make<AvatarCustomizationScreenController>(*this,
        isReturn ? latest.Appearance : _appearanceResolver->ResolveInitialAvatarAppearance(),
        *_appearanceResolver, *_bodySlotsConfig, *_skinToneConfigList, *_hairColorConfigList, _orderFilter);
    Subscribe();
    _tabsController->Init(isReturn ? latest.Tab : _initialTabId);
    co_return;
}

void AvatarCustomizationScreen::BuildStage() {
    _avatarRenderInstance = Copy(*_avatarRenderTemplate, Placement{.Position = StagePosition});
    // Inactive nodes are searched too, so the template may have its figure switched off.
    _characterView = _avatarRenderInstance->GetInChildren<Avatar::CharacterView>(Inactive::Included);
    _avatarRenderView = _avatarRenderInstance->GetInChildren<Screens::AvatarRenderView>(Inactive::Included);
}

void AvatarCustomizationScreen::Subscribe() {
    _bodyShapeSlider->Changed().Subscribe(this, [this](float value) { _onBodyShapeChange.Raise(value); });
    _tabsController->OnTabChanged().Subscribe(this, &AvatarCustomizationScreen::OnTabChanged);
    _customAnimationsPreview->OnTabChanged().Subscribe(
        this, [this](int id) { _onAnimationPreviewChanged.Raise(id); });
    Forward(*_skinToneScrollView, *this, _onSkinToneChange);
    Forward(*_hairColorScrollView, *this, _onHairColorChange);
    Forward(*_itemScrollView, *this, _onItemCellSelected);
    _submitButton->OnClick().Subscribe(this, [this] { _onSubmit.Raise(); });
    _closeButton->OnClick().Subscribe(this, [this] { _onClose.Raise(); });
    _rotateView->OnRotateView().Subscribe(this, &AvatarCustomizationScreen::TurnAvatar);
}

void AvatarCustomizationScreen::Init(
    const std::vector<ColorCell>& skinTones, const std::vector<ColorCell>& hairColors, float bodyShapeValue) {
    _bodyShapeSlider->SetValue(bodyShapeValue);
    _skinToneScrollView->Generate(skinTones);
    _hairColorScrollView->Generate(hairColors);
}

void AvatarCustomizationScreen::TurnAvatar(float degrees) {
    // When the player leaves the world, the figure goes before the screen.
    if (!_characterView)
        return;
    Engine::Transform& figure = _characterView->Transform();
    // Turns add up, because each one is applied to the current rotation: 10 and then 15 degrees
    // give 25 about the vertical axis.
    figure.SetLocalRotation(figure.LocalRotation() * FromEuler(0, degrees, 0));
}

void AvatarCustomizationScreen::OnTabChanged(int index) {
    // Kept for Hide, which saves it.
    _tab = index;
    _bodyDataContent->SetActive(index == BodyTab);
    _equipmentContent->SetActive(index > BodyTab);
    _itemScrollView->Node().SetActive(index > BodyTab);
    _hairColorContent->SetActive(index == HairTab);
    _customAnimationsPreview->Node().SetActive(index == WalkTab);
    // The body tab has no filter, so the filters are shifted by one: tab 1 uses _itemFilters[0].
    // With 3 filters, tabs 1 to 3 raise the event and a tab 4 would not.
    if (index > BodyTab && index <= static_cast<int>(_itemFilters.size())) {
        _onTabChangeToAvatarItem.Raise(*_itemFilters[static_cast<std::size_t>(index - 1)], index);
        if (index == WalkTab)
            _customAnimationsPreview->ForceSetTab(0);
    }
    // Buttons lose their selected state while they are hidden.
    if (index == BodyTab) {
        SetCategoryName(_skinToneCategoryKey.Localize());
        UpdateSkinToneList();
    } else if (index == HairTab) {
        UpdateHairColorList();
    }
    // Each tab must have a camera: where a missing filter is just skipped, at() throws for a
    // missing camera.
    _avatarRenderView->ActivateCamera(_virtualCameras.at(static_cast<std::size_t>(index)));
}

Routine AvatarCustomizationScreen::Hide(ScreenFlow::ScreenArguments) {
    // The look is read from the controller's model, so it has to be saved before the controller is
    // released below. Without a controller the earlier choice stays.
    if (_controller)
        Part<LatestChoice>() = {_controller->Model().GetAvatarSelectedAppearance(), _tab};
    _tabsController->OnTabChanged().Unsubscribe(this, &AvatarCustomizationScreen::OnTabChanged);
    _skinToneScrollView->DestroyAllItems();
    _hairColorScrollView->DestroyAllItems();
    _itemScrollView->DestroyAllItems();
    _controller = nullptr;
    co_return;
}

void AvatarCustomizationScreen::OnDestroyed() {
    _controller = nullptr;
    // Hide leaves the stage in place, so it is removed here together with the screen.
    Destroy(_avatarRenderInstance);
}

}
