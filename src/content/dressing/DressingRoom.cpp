#include "content/dressing/DressingRoom.h"

#include "avatar/screens/AvatarCustomizationScreen.h"
#include "avatar/screens/CreateAvatarAppearanceResolver.h"
#include "avatar/screens/EditAvatarScreenAppearanceResolver.h"
#include "content/dressing/Stage.h"
#include "content/items/AvatarItems.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/FigureArea.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Tabs.h"
#include "content/toolkit/Toasts.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Dressing;
using namespace Quenlow::Zimbary::Gameplay::Avatar::Screens;
using Quenlow::Zimbary::Gameplay::ItemSystem::Avatar::AAvatarItemBase;
using namespace Quenlow::Zimbary::Gameplay::TagSystem;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

// --- Categories of items ---

// A tab for the items that have any of these tags. Its key is also the text key of its title.
struct Category {
    const char* Key;
    std::vector<const char*> Tags;
    AvatarCameraTarget View;
};

// The categories that follow the tab for the body. The screen expects walks first and hair third.
const std::vector<Category>& Categories() {
    using enum AvatarCameraTarget;
    static const std::vector<Category> categories{{"DressWalks", {}, FullBody},
        {"DressTops", {TagId::UpperBodyPrimary}, Torso}, {"DressHair", {TagId::Hair}, Head},
        {"DressTrousers", {TagId::LowerBodyPrimary}, Legs}, {"DressShoes", {TagId::Shoes}, Legs},
        {"DressHats", {TagId::Hat, TagId::Eye}, Head}, {"DressBacks", {TagId::Back}, FullBody}};
    return categories;
}

Ref<TagFilter> MakeFilter(const Category& category) {
    const auto filter = Make<TagFilter>();
    filter->Key = {category.Key, ""};
    filter->Logic = TagFiltersLogic::OR;
    for (const char* const tag : category.Tags)
        filter->TagFilters.push_back({TagListing::GetById(tag)});
    return filter;
}

struct AllFilters {
    std::vector<Ref<TagFilter>> InOrder;
};

const std::vector<Ref<TagFilter>>& Filters() {
    std::vector<Ref<TagFilter>>& filters = Part<AllFilters>().InOrder;
    if (filters.empty())
        std::ranges::transform(Categories(), std::back_inserter(filters), MakeFilter);
    return filters;
}

// --- Places on the screen ---

constexpr float Margin = 60;
constexpr float TabsWidth = 220;
constexpr float ColumnWidth = 560;
constexpr float Left = Margin + TabsWidth + 20;

// --- Lists ---

void BuildSwatch(SceneNode& root) {
    root.SetName("Swatch");
    UiImage& ring = AddDisc(root, "Ring", Ink);
    ring.Rectangle().Fill();
    auto& glow = ring.Node().Add<FadeTween>();
    glow._from = 0;
    glow._to = 1;
    glow._duration = 0.15f;
    UiImage& disc = AddDisc(root, "Colour", Paper);
    disc.Rectangle().Fill(7, 7, 7, 7);
    ring.SetColor(Color(Ink).WithAlpha(0));
    auto& swatch = root.Add<ColorCellView>();
    swatch._imageContent = disc;
    swatch._button = MakeTweenButton(root);
    swatch._button->_stateAnimations.Set(TweenButton::State::Selected, glow);
}

ColorDynamicScrollView& AddSwatches(SceneNode& column) {
    ScrollArea& area = AddScrollArea(column);
    area.Node().Parent()->Require<LayoutElement>().SetFlexibleSize({});
    area.Node().Parent()->Require<LayoutElement>().SetPreferredSize(Vector2(ColumnWidth, 192));
    return AddGrid<ColorDynamicScrollView, ColorCellView>(area, BuildSwatch, 5, Vector2(74));
}

// --- The screen ---

SceneNode& AddPanel(SceneNode& column, std::string name) {
    SceneNode& panel = AddRectangle(column, std::move(name)).Node();
    auto& layout = panel.Add<VerticalLayout>();
    layout.SetSpacing(20);
    layout.SetExpands(true, false);
    return panel;
}

TabsController& AddTabs(SceneNode& root, AvatarCustomizationScreen& screen) {
    UiImage& paper = AddPlate(root, "Tabs", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().SetPlace({0, 0}, {0, 1}, {Margin, 0}, {TabsWidth, -2 * Margin});
    auto& layout = paper.Node().Add<VerticalLayout>();
    layout.SetPadding({20, 20, 30, 20});
    layout.SetSpacing(14);
    layout.SetExpands(true, false);
    auto& tabs = paper.Node().Add<TabsController>();
    const Vector2 size(TabsWidth - 40, 76);
    AddTab(tabs, "DressBody", size, 28);
    for (const auto& filter : screen._itemFilters)
        AddTab(tabs, filter->Key.Key(), size, 28);
    return tabs;
}

TabsController& AddWalkPreview(SceneNode& area) {
    UiImage& paper = AddPlate(area, "Preview", Paper);
    paper.Rectangle().SetPivot({0.5f, 0});
    paper.Rectangle().Place({0.5f, 0}, {0, 0}, {0, Margin});
    auto& row = paper.Node().Add<HorizontalLayout>();
    row.SetPadding({16, 16, 16, 16});
    row.SetSpacing(12);
    paper.Node().Add<ContentFitter>();
    auto& tabs = paper.Node().Add<TabsController>();
    for (const char* const key : {"DressStand", "DressWalk", "DressRun"})
        AddTab(tabs, key, {170, 72}, 28);
    return tabs;
}

void AddBodyPanel(SceneNode& column, AvatarCustomizationScreen& screen) {
    SceneNode& panel = AddPanel(column, "Body");
    panel.Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    screen._bodyDataContent = panel;
    screen._skinToneScrollView = AddSwatches(panel);
    // The screen needs a slider for the body's shape, which no figure shows yet.
    screen._bodyShapeSlider = AddSlider(panel, "Shape");
    screen._bodyShapeSlider->Node().SetActive(false);
}

void AddItemPanel(SceneNode& column, AvatarCustomizationScreen& screen) {
    SceneNode& panel = AddPanel(column, "Items");
    panel.Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    screen._equipmentContent = panel;
    SceneNode& colors = AddPanel(panel, "Hair colours");
    screen._hairColorContent = colors;
    screen._hairColorScrollView = AddSwatches(colors);
    screen._itemScrollView = AddItemList(AddScrollArea(panel), 2, {208, 196});
}

void BuildRoom(SceneNode& root, ACustomizationScreenAppearanceResolver& resolver) {
    root.Ensure<Rectangle>().Fill();
    auto& screen = root.Add<AvatarCustomizationScreen>();
    screen._appearanceResolver = resolver;
    screen._bodySlotsConfig = AssetOf(BuildBodySlots);
    screen._skinToneConfigList = AssetOf(BuildSkinTones);
    screen._hairColorConfigList = AssetOf(BuildHairColors);
    screen._virtualCameras = {AvatarCameraTarget::FullBody};
    for (std::size_t i = 0; i < Filters().size(); ++i) {
        screen._itemFilters.emplace_back(Filters()[i]);
        screen._virtualCameras.push_back(Categories()[i].View);
    }
    screen._skinToneCategoryKey = {"DressSkin", ""};
    screen._avatarRenderTemplate = TemplateOf(BuildStage);

    SceneNode& area = AddTouchArea(root, "Figure");
    area.Require<Rectangle>().Fill(Left + ColumnWidth, 0, 0, 0);
    area.Add<FigureArea>();
    root.Add<LowToasts>();
    screen._rotateView = area.Add<RotateView>();
    screen._customAnimationsPreview = AddWalkPreview(area);
    screen._tabsController = AddTabs(root, screen);

    UiImage& paper = AddPlate(root, "Column", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().SetPlace({0, 0}, {0, 1}, {Left, 0}, {ColumnWidth, -2 * Margin});
    SceneNode& column = paper.Node();
    auto& layout = column.Add<VerticalLayout>();
    layout.SetPadding({50, 50, 40, 40});
    layout.SetSpacing(24);
    layout.SetExpands(true, false);
    screen._categoryName = AddText(column, "Title", "", 52);
    screen._categoryName->SetBold(true);
    AddBodyPanel(column, screen);
    AddItemPanel(column, screen);
    screen._submitButton = AddButton(column, "Confirm", "", Clay);
    SetLocalizedText(*screen._submitButton->GetInChildren<UiText>(Inactive::Included), "DressConfirm");
    screen._closeButton = AddButton(column, "Close", "", Faded);
    SetLocalizedText(*screen._closeButton->GetInChildren<UiText>(Inactive::Included), "DressBack");
}

void BuildEditResolver(EditAvatarScreenAppearanceResolver&) {}

void BuildCreateResolver(CreateAvatarAppearanceResolver& resolver) {
    resolver._chooseNicknameOnboardingScreen = AssetOf(ConfigureNickname);
    resolver._defaultSkinToneConfig = AssetOf(BuildSkinTones).ColorConfigs[2];
    resolver._defaultHairColorConfig = AssetOf(BuildHairColors).ColorConfigs[1];
    resolver._defaultAvatarItem = DefaultOutfit();
}

void BuildWardrobeRoom(SceneNode& root) {
    BuildRoom(root, AssetOf(BuildEditResolver));
}

void BuildCreationRoom(SceneNode& root) {
    BuildRoom(root, AssetOf(BuildCreateResolver));
    // A new player has no avatar yet, so he cannot leave the screen.
    root.Get<AvatarCustomizationScreen>()->_closeButton->Node().SetActive(false);
}

}

void ConfigureWardrobe(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Wardrobe", BuildWardrobeRoom);
    config.CanMoveBackFromHere = true;
    // The player can return here from the store.
    config.CanMoveBackToHere = true;
}

void ConfigureAvatarCreation(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Avatar creation", BuildCreationRoom);
    // Clothes that cost gems lead even a new player to the store.
    config.CanMoveBackToHere = true;
}

}
