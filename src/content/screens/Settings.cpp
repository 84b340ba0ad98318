#include "boot/settings/SecretSettingsOpenButton.h"
#include "boot/settings/SettingsScreenView.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/toolkit/Portraits.h"
#include "content/toolkit/Signs.h"
#include "services/ads/AdsComponents.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Ads::AdsSecretSettingsOpenButton;
using Quenlow::Zimbary::Gameplay::SettingsScreen::FpsOverlaySecretOpenButton;
using Quenlow::Zimbary::Gameplay::SettingsScreen::SettingsScreenView;

namespace {

constexpr Vector2 Size(1240, 860);
constexpr float Margin = 64;

// Adds one half of the card, below its title. `left` and `right` are shares of the card's width.
SceneNode& AddHalf(SceneNode& card, std::string name, float left, float right) {
    auto& layout = AddWidget<VerticalLayout>(card, std::move(name));
    layout.Rectangle().SetAnchors({left, 0}, {right, 1});
    layout.Rectangle().SetOffsets(
        {left == 0 ? Margin : Margin / 2, Margin}, {right == 1 ? -Margin : -Margin / 2, -170});
    layout.SetSpacing(20);
    layout.SetExpands(true, false);
    return layout.Node();
}

SceneNode& AddLine(SceneNode& parent, std::string name, float height) {
    auto& line = AddWidget<HorizontalLayout>(parent, std::move(name));
    line.SetSpacing(16);
    line.SetExpands(false, true);
    auto& size = line.Node().Add<LayoutElement>();
    size.SetPreferredSize(Vector2(400, height));
    size.SetFlexibleSize(Vector2(1, 0));
    return line.Node();
}

// Adds the player's portrait, name and account.
void AddPlayer(SceneNode& card, SettingsScreenView& view) {
    SceneNode& half = AddHalf(card, "Player", 0, 0.48f);
    SceneNode& identity = AddLine(half, "Identity", 150);
    view._playerPortrait = AddPortrait(identity, 150);
    SceneNode& names = AddWidget<VerticalLayout>(identity, "Names").Node();
    names.Require<VerticalLayout>().SetChildAlignment(Alignment::MiddleLeft);
    names.Add<LayoutElement>().SetFlexibleSize(Vector2(1));
    view._playerName = AddNameLabel(names, "Name", 36, Ink);
    view._playerName->SetBold(true);
    view._tag = AddNameLabel(names, "Tag", 30, Faded);

    SceneNode& connection = AddLine(half, "Connection", 84);
    connection.Require<HorizontalLayout>().SetExpands(true, true);
    view._accountConnectionGroup = connection;
    view._registerButton = AddButton(connection, "Register", Localized("SettingsRegister"), Clay);
    connection.FindDescendant("Text")->Get<UiText>()->SetFontSize(ReadableFontSize(26));

    SceneNode& account = AddLine(half, "Account", 72);
    view._accountInfoLine = account;
    view._emailField = AddTextField(account, "Email", "");
    view._emailField->SetInteractable(false);
    UiImage& plate = AddPlate(account, "ShowEmail", Hollow);
    plate.Node().Add<LayoutElement>();
    auto& eye = AddWidget<UiImage>(plate.Node(), "Eye");
    eye.SetSprite(EyeSign());
    eye.Rectangle().Place({0.5f, 0.5f}, Vector2(48));
    eye.SetTakesPointer(false);
    view._emailVisibilityButton = MakeTweenButton(plate.Node());
    SetSelectionColors(*view._emailVisibilityButton, Hollow, Leaf);
    // The field gets all the room that the button leaves.
    account.Child(0).Require<LayoutElement>().SetPreferredSize(Vector2(412, 72));
    account.Child(1).Require<LayoutElement>().SetPreferredSize(Vector2(72));
    account.SetActive(false);

    view._logoutButton = AddButton(half, "SignOut", Localized("SettingsSignOut"), Leaf);
    view._deleteAccountButton = AddButton(half, "DeleteAccount", Localized("SettingsDelete"), Faded);
    view._deleteAccountButton->Node().SetActive(false);
}

void AddChoices(SceneNode& card, SettingsScreenView& view) {
    SceneNode& half = AddHalf(card, "Choices", 0.48f, 1);
    AddText(half, "MusicLabel", Localized("SettingsMusic"), 28);
    view._musicSlider = AddSlider(half, "Music");
    AddText(half, "SoundsLabel", Localized("SettingsSounds"), 28);
    view._sfxSlider = AddSlider(half, "Sounds");
    view._showOwnNameToggle = AddTickBox(half, "OwnName", Localized("SettingsOwnName"));
    view._showOthersNamesToggle = AddTickBox(half, "OthersNames", Localized("SettingsOthersNames"));
    view._highQualityToggle = AddTickBox(half, "Quality", Localized("SettingsQuality"));

    SceneNode& pages = AddLine(half, "Pages", 72);
    pages.Require<HorizontalLayout>().SetExpands(true, true);
    view._supportButton = AddButton(pages, "Support", Localized("SettingsSupport"), Leaf);
    view._termsOfServiceButton = AddButton(pages, "Terms", Localized("SettingsTerms"), Leaf);
    view._privacyPolicyButton = AddButton(pages, "Privacy", Localized("SettingsPrivacy"), Leaf);
    for (const Handle<SceneNode>& page : pages.Children())
        page->FindDescendant("Text")->Get<UiText>()->SetFontSize(ReadableFontSize(25));
    view._version = AddText(half, "Version", "", 22, Faded);
    view._version->SetTakesPointer(true);
    view._version->Node().Add<FpsOverlaySecretOpenButton>();
    view._versionKey = {"SettingsVersion", "Version {0} "};
}

// Adds the unseen button that opens the ads' test menu, where nobody taps by chance: in the screen's lower
// left corner.
void AddAdsButton(SceneNode& root) {
    auto& corner = AddWidget<UiImage>(root, "AdsTestMenu");
    corner.Rectangle().Place({0, 0}, Vector2(80), Vector2(40));
    corner.SetColor(Color::Clear);
    corner.Node().Add<AdsSecretSettingsOpenButton>();
}

void BuildSettingsScreen(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    auto& shade = AddWidget<UiImage>(root, "Shade");
    shade.Rectangle().Fill();
    shade.SetColor(Color(Ink).WithAlpha(0.5f));
    AddAdsButton(root);
    UiImage& card = AddPlate(root, "Card", Paper);
    card.Rectangle().Place({0.5f, 0.5f}, Size);
    UiText& title = AddText(card.Node(), "Title", Localized("SettingsTitle"), 60);
    title.SetBold(true);
    title.Rectangle().Fill(Margin, 0, 0, Margin - 8);

    auto& view = root.Add<SettingsScreenView>();
    view._registerAccountPopup = AssetOf(ConfigureRegisterAccount);
    AddPlayer(card.Node(), view);
    AddChoices(card.Node(), view);
    view._closeButton = AddCloseButton(card.Node(), {1, 1}, {-72, -72});
}

}

void ConfigureSettings(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Settings", BuildSettingsScreen);
    config.CanMoveBackToHere = true;
}

}
