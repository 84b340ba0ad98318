/*
 * Opens the customization screen with a stage, lists and tabs built in code, and uses it through
 * clicks and drags as a player would. The fixture provides the items, the profile and the starting
 * appearance; Open builds the screen and starts Show, and the figure becomes ready some frames
 * later. Tests choose a tab, click cells and then compare what Resolver received on submission
 * with what the figure shows. The last test needs no screen and asks the resolver for new players
 * directly.
 */
#include "avatar/screens/AvatarCustomizationScreen.h"
#include "avatar/screens/CreateAvatarAppearanceResolver.h"
#include "avatar/screens/EditAvatarMovementProvider.h"
#include "avatar/TestAvatar.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/scene/Scene.h"
#include "ui/LocalizedUiTest.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Avatar::Screens;
using namespace Avatar::BodyData;
using AvatarAssembly::AssembledAvatar;
using CustomWalk::CustomWalkItem;
using ItemSystem::ItemCellView;
using ItemSystem::Avatar::AvatarItem;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::ScreenFlow::ScreenArguments;
using Quenlow::Zimbary::Tools::TweenButton;
using TagSystem::Tag;
using TagSystem::TagFilter;
using testing::ElementsAre;
using UI::Tabs::TabsController;
using Utils::ServiceLocator;

namespace {

// Blouse and Crown use the recipes of Shirt and Cap, so they look the same on the figure and are
// told apart by their ids.
enum Id { Shirt = 1, Hair, Cap, Blouse, Crown, Limping = 900'001, Striding };

// The numbers are positions in the row of tabs. The body tab has no item filter, so a tab's filter
// is found one place earlier: HairTab is 3 and its filter is element 2 of _itemFilters.
enum TabNumber { BodyTab, WalkTab, ClothesTab, HairTab };

// Starts from what a test says, and keeps what is submitted.
class Resolver final : public ACustomizationScreenAppearanceResolver {
public:
    AvatarAppearance Initial;
    // Empty until the first submission.
    std::optional<AvatarAppearance> Submitted;

    AvatarAppearance ResolveInitialAvatarAppearance() override { return Initial; }

    void SubmitAndCloseScreen(const AvatarAppearance& appearance) override { Submitted = appearance; }
};

// Has nothing to set up, but gives AssetOf a builder, so that the screen and the fixture can share
// one Resolver.
void BuildResolver(Resolver&) {}

// Makes a new tag each time. An item and a filter therefore hold different objects with the same
// id, and a match can't rest on identity.
Ref<Tag> TagOf(std::string id, TagSystem::TagCategory category = TagSystem::TagCategory::Avatar) {
    const auto tag = Make<Tag>();
    tag->Id = std::move(id);
    tag->Category = category;
    return tag;
}

// The tests count on this order: red is swatch 0, green 1 and blue 2.
void BuildColors(ColorConfigList& list) {
    for (const Color& color : {Color(1, 0, 0), Color(0, 1, 0), Color(0, 0, 1)}) {
        list.ColorConfigs.push_back(Make<ColorConfig>());
        list.ColorConfigs.back()->_color = color;
    }
}

void BuildSlots(BodySlotsConfig& config) {
    // Clothes in other slots can be replaced but not taken off.
    config._removableBodySlots = {"Hat"};
}

void AllowTag(TagFilter& filter, const std::string& tag) {
    filter.Key = {tag, tag};
    filter.TagFilters = {{TagOf(tag)}};
}

void BuildWalkFilter(TagFilter& filter) {
    AllowTag(filter, "walks");
}

void BuildClothesFilter(TagFilter& filter) {
    AllowTag(filter, "clothes");
}

void BuildHairFilter(TagFilter& filter) {
    AllowTag(filter, "hair");
}

void BuildNewsFilter(TagFilter& filter) {
    AllowTag(filter, "new");
}

void BuildWalkAnimation(Animation::PlayerCustomWalkAnimationData& data) {
    data._overrides.Add(PlayerClips::ADAM_POSE_DEATH_IN, *Still("", 1));
}

void BuildStage(SceneNode& root) {
    BuildView(root.AddChild("View"));
    auto& cameras = root.Add<AvatarRenderView>();
    // Gives each camera target its own camera and its own point to look at. The cameras start
    // inactive, so an active one has been chosen by the screen.
    for (const auto& [target, name] : EnumeratorsOf<AvatarCameraTarget>()) {
        SceneNode& camera = root.AddChild(std::string(name));
        camera.SetActive(false);
        cameras._cameras.Set(target, camera);
        cameras._cameraTargets.Set(target, root.AddChild("Target").Transform());
    }
}

template <class Cell>
Cell& AddCell(SceneNode& root) {
    root.Add<Rectangle>().SetSizeDelta({50, 50});
    root.Add<UiImage>();
    auto& cell = root.Add<Cell>();
    cell._button = root.Add<TweenButton>();
    return cell;
}

void BuildItemCell(SceneNode& root) {
    AddCell<ItemCellView>(root);
}

void BuildColorCell(SceneNode& root) {
    auto& cell = AddCell<ColorCellView>(root);
    // The cell's one image serves as its button's picture and as the swatch.
    cell._imageContent = root.Get<UiImage>();
}

// Builds a scrolling list around its cell template. Callers pass a different y for each list, at
// least 100 apart, so that windows 60 high don't cover one another and a click reaches the
// intended cell.
template <class List, class Cell>
List& AddList(SceneNode& parent, BuildFunction buildCell, float y) {
    auto& window = AddWidget<UiImage>(parent, "List");
    window.Rectangle().Place({0, 0}, {600, 60}, {400, y});
    Rectangle& content = AddRectangle(window.Node(), "Content");
    content.SetPivot({0, 1});
    content.Place({0, 1}, {600, 0});
    auto& list = window.Node().Add<List>();
    list._gridLayout = content.Node().Add<GridLayout>();
    // Cells are 50 wide, so ten columns take up 500 of the window's 600. The few items of the
    // tests fit into the first row, where they can be clicked without scrolling.
    list._gridLayout->SetColumns(10);
    list._scrollRect = window.Node().Add<ScrollArea>();
    list._scrollRect->SetContent(content);
    list._template = TemplateOf<Cell>(buildCell);
    list._canOverrideItemRectTransform = true;
    return list;
}

TabsController& AddTabs(SceneNode& parent, int count, float y) {
    SceneNode& row = AddRectangle(parent, "Tabs").Node();
    row.Require<Rectangle>().Fill();
    auto& tabs = row.Add<TabsController>();
    for (int i = 0; i < count; ++i) {
        auto& image = AddWidget<UiImage>(row, "Tab");
        // Tabs are 50 wide and 60 apart, which leaves a gap of 10: four of them stand at 100, 160,
        // 220 and 280.
        image.Rectangle().Place({0, 0}, {50, 50}, {100 + 60 * static_cast<float>(i), y});
        image.Node().Add<Button>();
        tabs._tabButtonList.emplace_back(image.Node().Add<UI::Tabs::TabButton>());
    }
    return tabs;
}

TweenButton& AddButton(SceneNode& parent, float x) {
    auto& image = AddWidget<UiImage>(parent, "Button");
    image.Rectangle().Place({0, 0}, {50, 50}, {x, 900});
    return image.Node().Add<TweenButton>();
}

}

class CustomizationScreenTest : public LocalizedUiTest {
protected:
    CustomizationScreenTest() {
        ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{
            {Garment(Shirt, "Shirt", "Torso", "clothes"), Garment(Hair, "Hair", "Hair", "hair"),
                Garment(Cap, "Cap", "Hat", "clothes"), Garment(Blouse, "Shirt", "Torso", "clothes"),
                Garment(Crown, "Cap", "Hat", "clothes"), Walk(Limping, ""), Walk(Striding, "Tall")}}));
        // Packs can be seen while the store has them, but only worn by those who own them.
        Items().TryGetItem(Crown)->_itemTags.push_back(TagOf("pack", TagSystem::TagCategory::StorePack));
        // The tag matches the order filter and moves the blouse to the front of the clothes.
        Items().TryGetItem(Blouse)->_itemTags.push_back(TagOf("new"));
        const auto profile = Make<ProfileSystem::PrivateProfileService>();
        // Treats every item as being on offer, so that Crown is listed although the player doesn't
        // own it.
        profile->SetOfferLookup([](int) { return true; });
        ServiceLocator::Add(profile);
        // The skin is the green swatch, but the hair colour is none of the swatches and there is
        // no item 77. This shows what the screen does with values that it can't offer.
        Choice.Initial = {{0.5f, {0, 255, 0}, {9, 8, 7}}, {Shirt, Limping, 77}};
    }

    static ItemSystem::ItemService& Items() { return *ServiceLocator::Get<ItemSystem::ItemService>(); }

    static Ref<ItemSystem::AItem> Garment(int id, std::string recipe, std::string slot, std::string tag) {
        const auto item = Make<AvatarItem>();
        item->_id = id;
        item->WardrobeRecipeReference = {std::move(recipe), std::move(slot)};
        item->_itemTags = {TagOf(std::move(tag))};
        return item;
    }

    static Ref<ItemSystem::AItem> Walk(int id, std::string race) {
        const auto item = Make<CustomWalkItem>();
        item->_id = id % 100'000;
        item->_animationOverride = AssetOf(BuildWalkAnimation);
        item->CustomRaceName = std::move(race);
        // The id doubles as the height of the head camera, so the camera's position tells which
        // walk has set it. A float holds whole numbers of this size exactly.
        item->EditAvatarCameraPosition = {{AvatarCameraTarget::Head, {0, static_cast<float>(id), 0}}};
        return item;
    }

    // Sets up the screen on a hidden canvas, so that its fields are filled before it wakes up. On
    // return Show has been started, but the figure need not be ready; use OpenUntilReady where
    // that matters.
    void Open() {
        SceneNode& root = MakeHiddenCanvas().Node();
        Screen = root.Add<AvatarCustomizationScreen>();
        Screen->_appearanceResolver = Choice;
        Screen->_bodySlotsConfig = AssetOf(BuildSlots);
        Screen->_skinToneConfigList = AssetOf(BuildColors);
        Screen->_hairColorConfigList = AssetOf(BuildColors);
        // Has to keep the order of TabNumber without the body tab.
        Screen->_itemFilters = {
            AssetOf(BuildWalkFilter), AssetOf(BuildClothesFilter), AssetOf(BuildHairFilter)};
        Screen->_orderFilter = AssetOf(BuildNewsFilter);
        using enum AvatarCameraTarget;
        // One entry for each tab, this time with the body tab: body and walks show the whole
        // figure, clothes the torso and hair the head.
        Screen->_virtualCameras = {FullBody, FullBody, Torso, Head};
        Screen->_skinToneCategoryKey = {"body", "body"};
        Screen->_avatarRenderTemplate = TemplateOf(BuildStage);
        auto& turning = AddWidget<UiImage>(root, "Turning");
        turning.Rectangle().Place({0, 0}, {400, 400}, {1400, 500});
        Screen->_rotateView = turning.Node().Add<RotateView>();
        Screen->_bodyDataContent = AddRectangle(root, "Body").Node();
        Screen->_equipmentContent = AddRectangle(root, "Items").Node();
        Screen->_hairColorContent = AddRectangle(root, "Hair").Node();
        Screen->_bodyShapeSlider = Screen->_bodyDataContent->Add<Slider>();
        Screen->_tabsController = AddTabs(root, 4, 100);
        Screen->_customAnimationsPreview = AddTabs(root, 3, 200);
        Screen->_skinToneScrollView =
            AddList<ColorDynamicScrollView, ColorCellView>(root, BuildColorCell, 300);
        Screen->_hairColorScrollView =
            AddList<ColorDynamicScrollView, ColorCellView>(root, BuildColorCell, 400);
        Screen->_itemScrollView = AddList<ItemSystem::ItemScrollView, ItemCellView>(root, BuildItemCell, 500);
        Screen->_categoryName = MakeText(root, "Title", "");
        Screen->_submitButton = AddButton(root, 100);
        Screen->_closeButton = AddButton(root, 200);
        root.SetActive(true);
        Screen->StartRoutine(Screen->Show({}));
        Turn();
    }

    void OpenUntilReady() {
        Open();
        TurnUntil([this] { return Screen->CharacterView()->IsReady(); });
        // Readiness is not the end of it: some more frames let the screen pass the appearance on
        // to the figure.
        Turn(0, 4);
    }

    void ChooseTab(int tab) {
        Click(*Screen->_tabsController->_tabButtonList[static_cast<std::size_t>(tab)]);
        Turn(0, 3);
    }

    // Ids of the listed items.
    std::vector<int> Listed() const {
        std::vector<int> ids;
        for (const auto& cell : Screen->_itemScrollView->DataSource())
            ids.push_back(cell->Item->Id());
        return ids;
    }

    // Clicks nothing if the item is not in the current list, so the right tab has to be chosen
    // first.
    void ClickItem(int id) {
        for (const auto& cell : Screen->_itemScrollView->DataSource()) {
            if (cell->Item->Id() == id)
                Click(*Screen->_itemScrollView->FindViewByData(cell));
        }
        Turn(0, 2);
    }

    // Waits until the figure consists of the triangles with these heights.
    void WaitUntilShown(const std::vector<float>& heights) {
        TurnUntil(
            [&] { return HeightsOf(*Screen->CharacterView()->GetInChildren<AssembledAvatar>()) == heights; });
    }

    // Returns the items of the latest submission, or -1, which is no item's id, if there has been
    // none. Resolver doesn't close the screen, so a test can go on and submit again.
    std::vector<int> Submit() {
        Click(*Screen->_submitButton);
        return Choice.Submitted ? Choice.Submitted->EquippedItems : std::vector<int>{-1};
    }

    // Reads the animator's own parameter, so it shows what the figure really does and not which
    // preview tab is marked.
    float PreviewSpeed() const {
        return Screen->CharacterView()->Animator()->GetFloat(Animator::Hash("horizontalSpeed"));
    }

    // Refers to the shared asset that Open hands to the screen, so what the screen submits can be
    // read here.
    Resolver& Choice = AssetOf(BuildResolver);
    Handle<AvatarCustomizationScreen> Screen;
};

TEST_F(CustomizationScreenTest, StartsWithTheAppearanceAndKeepsWhatThePlayerDoesNotChange) {
    OpenUntilReady();
    EXPECT_EQ(Screen->_categoryName->Text(), "body");
    EXPECT_EQ(Screen->_bodyShapeSlider->Value(), 0.5f);
    // Adam's body is 1 and 2 and the shirt is 4. Limping changes neither race nor mesh.
    WaitUntilShown({1, 2, 4});
    EXPECT_EQ(Screen->CharacterView()->CurrentCustomWalk.Value()->Id(), Limping);
    std::vector<bool> swatches;
    for (const auto& cell : Screen->_skinToneScrollView->DataSource())
        swatches.push_back(cell->IsSelected);
    EXPECT_THAT(swatches, ElementsAre(false, true, false));

    // Item 77 has been dropped, while the hair colour {9, 8, 7} below is kept although no swatch
    // has it.
    EXPECT_THAT(Submit(), ElementsAre(Shirt, Limping));
    EXPECT_EQ(Choice.Submitted->Dna, (ProfileSystem::Dna{0.5f, {0, 255, 0}, {9, 8, 7}}));

    // Swatch 2 is blue. The skin colour must stay as it was when hair and body shape change.
    Click(*Screen->_hairColorScrollView->Listing()[2]);
    Screen->_bodyShapeSlider->SetValue(0.75f);
    Submit();
    EXPECT_EQ(Choice.Submitted->Dna, (ProfileSystem::Dna{0.75f, {0, 255, 0}, {0, 0, 255}}));
    EXPECT_EQ(Screen->CharacterView()->GetInChildren<SkinnedMeshRenderer>()->PropertyBlock().ColorOf(
                  ShaderPropertyId("_HairColor")),
        Color(0, 0, 1));
}

TEST_F(CustomizationScreenTest, ClothesReplaceEachOtherAndOnlySomeCanBeTakenOff) {
    OpenUntilReady();
    ChooseTab(ClothesTab);
    EXPECT_THAT(Listed(), ElementsAre(Blouse, Shirt, Cap, Crown)) << "news come first";
    ClickItem(Cap);
    ClickItem(Blouse);
    // The blouse has taken the shirt's place in the torso slot. The cap was clicked first but
    // comes second, so the order is not that of the clicks.
    EXPECT_THAT(Submit(), ElementsAre(Blouse, Cap, Limping));
    // The blouse shows up as 4 like the shirt, and the cap adds 5 and hides 2.
    WaitUntilShown({1, 4, 5});
    // No double clicks, which would count as one click.
    Turn(0.4);
    // A click on something already worn asks to take it off, which BuildSlots allows for the hat
    // alone.
    ClickItem(Blouse);
    ClickItem(Cap);
    EXPECT_THAT(Submit(), ElementsAre(Blouse, Limping)) << "a hat can be taken off, a blouse can't";
    WaitUntilShown({1, 2, 4});
    ClickItem(Crown);
    EXPECT_THAT(Submit(), ElementsAre(Blouse, Limping)) << "it is not the player's";
    ChooseTab(HairTab);
    EXPECT_THAT(Listed(), ElementsAre(Hair));
    EXPECT_TRUE(Screen->_hairColorContent->IsActive());
}

TEST_F(CustomizationScreenTest, WalksAreShownWalkingUntilAnotherTabIsChosen) {
    OpenUntilReady();
    ChooseTab(WalkTab);
    EXPECT_THAT(Listed(), ElementsAre(Limping, Striding));
    // Clicks one of the three preview tabs and returns the speed that the figure then moves at.
    const auto preview = [this](int id) {
        Click(*Screen->_customAnimationsPreview->_tabButtonList[static_cast<std::size_t>(id)]);
        Turn();
        return PreviewSpeed();
    };
    EXPECT_EQ(preview(1), 2);
    EXPECT_EQ(preview(2), 6);
    ClickItem(Striding);
    ClickItem(Striding);
    EXPECT_THAT(Submit(), ElementsAre(Shirt, Striding));
    // Striding has changed the race to Tall, whose body is 3; the shirt stays on as 4.
    WaitUntilShown({3, 4});
    // The speed of the last preview, 6, is kept when another walk is chosen.
    EXPECT_EQ(PreviewSpeed(), 6);
    const auto& cameras = Screen->AvatarRenderView()->_cameras;
    EXPECT_EQ(cameras.At(AvatarCameraTarget::Head)->Transform().LocalPosition().y, Striding);
    ChooseTab(BodyTab);
    // The body tab lets the figure walk on. The hair tab stops it and switches from the camera for
    // the whole figure to the one for the head.
    EXPECT_EQ(PreviewSpeed(), 6);
    ChooseTab(HairTab);
    EXPECT_EQ(PreviewSpeed(), 0);
    EXPECT_TRUE(cameras.At(AvatarCameraTarget::Head)->IsActive());
    EXPECT_FALSE(cameras.At(AvatarCameraTarget::FullBody)->IsActive());
}

TEST_F(CustomizationScreenTest, ADragTurnsTheFigure) {
    OpenUntilReady();
    const Vector2 middle = MiddleOf(*Screen->_rotateView);
    Drag(middle, middle + Vector2(30, 0));
    // The figure turns by one degree for each unit of the drag, and a drag to the right gives a
    // negative angle: 30 units make -30 degrees.
    EXPECT_NEAR(Angle(Screen->CharacterView()->Transform().LocalRotation(), FromEuler(0, -30, 0)), 0, 0.1f);
}

TEST_F(CustomizationScreenTest, ChoicesBeforeTheFigureIsReadyAreShownLater) {
    // Without items at the start, whatever the figure wears later must come from the clicks below.
    Choice.Initial.EquippedItems.clear();
    // Doesn't wait for the figure, so the clicks come while it may still be in the making.
    Open();
    ChooseTab(ClothesTab);
    ClickItem(Cap);
    ChooseTab(WalkTab);
    ClickItem(Striding);
    TurnUntil([this] { return Screen->CharacterView()->CurrentCustomWalk.Value() != nullptr; });
    // Tall's body is 3 and the cap is 5, so both early choices have arrived.
    WaitUntilShown({3, 5});
}

TEST_F(CustomizationScreenTest, AScreenThatIsClosedAtOnceDestroysItsStage) {
    Open();
    // The stage is a tree of its own and not a child of the screen, so destroying the screen's
    // node doesn't remove it. The handle turns false once the stage is gone.
    const Handle<SceneNode> stage = Screen->CharacterView()->Node().Root();
    Screen->StartRoutine(Screen->Hide({}));
    // The screen goes away in the same frame in which Hide is started, which leaves the routine no
    // further frame to clean up in.
    Destroy(Screen->Node());
    Turn(0, 20);
    EXPECT_FALSE(stage);
    // Messages about localization keys are accepted here; an exception from anything else fails
    // the test.
    EXPECT_THAT(Logged(LogLevel::Exception), testing::Each(testing::HasSubstr("Localization key")));
}

TEST_F(CustomizationScreenTest, ANewPlayerStartsWithTheDefaultAppearance) {
    const auto resolver = Make<CreateAvatarAppearanceResolver>();
    const ColorConfigList& colors = AssetOf(BuildColors);
    resolver->_defaultSkinToneConfig = colors.ColorConfigs[0];
    resolver->_defaultHairColorConfig = colors.ColorConfigs[2];
    resolver->_defaultBodyType = 2;
    resolver->_defaultAvatarItem = {
        Items().TryGetItem<AvatarItem>(Cap), Items().TryGetItem<AvatarItem>(Shirt)};
    const AvatarAppearance appearance = resolver->ResolveInitialAvatarAppearance();
    EXPECT_EQ(appearance.Dna, (ProfileSystem::Dna{2, {255, 0, 0}, {0, 0, 255}}));
    // The items keep the order in which they were configured and are not sorted by id, as Cap is 3
    // and Shirt is 1.
    EXPECT_THAT(appearance.EquippedItems, ElementsAre(Cap, Shirt));
}
