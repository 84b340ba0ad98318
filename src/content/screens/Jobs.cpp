#include "activities/jobs/ActivityDescriptionView.h"
#include "activities/jobs/EndActivityScreenView.h"
#include "avatar/screens/EditAvatarScreenAppearanceResolver.h"
#include "content/dressing/Stage.h"
#include "content/screens/Screens.h"
#include "content/toolkit/FigureArea.h"
#include "content/toolkit/Gems.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Toasts.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace ActivitySystem;

namespace {

void BuildOwnLook(Quenlow::Zimbary::Gameplay::Avatar::Screens::EditAvatarScreenAppearanceResolver&) {}

struct Pay {
    UiImage& Currency;
    UiText& Amount;
};

// Adds a large amount of money behind the icon of its currency.
Pay AddPay(SceneNode& column) {
    auto& row = AddWidget<HorizontalLayout>(column, "Pay");
    row.SetSpacing(18);
    row.SetChildAlignment(Alignment::MiddleLeft);
    auto& currency = AddWidget<UiImage>(row.Node(), "Currency");
    currency.Node().Add<LayoutElement>().SetPreferredSize(Vector2(64));
    UiText& amount = AddText(row.Node(), "Amount", "", 40, Ink, Alignment::MiddleLeft);
    amount.SetBold(true);
    amount.SetWraps(false);
    return {currency, amount};
}

void BuildJob(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    auto& screen = root.Add<ActivityDescriptionView>();
    screen._appearanceResolver = AssetOf(BuildOwnLook);
    screen._avatarRenderTemplate = TemplateOf(Dressing::BuildFullBodyStage);
    screen._currencyIcons = AssetOf(BuildCurrencyIcons);
    SceneNode& figure = AddRectangle(root, "Figure").Node();
    figure.Require<Rectangle>().Fill(580, 0, 0, 0);
    figure.Add<FigureArea>();
    root.Add<LowToasts>();

    SceneNode& column = AddColumn(root, "", "");
    screen._title = column.FindDescendant("Title")->Get<UiText>();
    screen._descriptionTitle = column.FindDescendant("Text")->Get<UiText>();
    screen._description = AddText(column, "Description", "", 28);
    const Pay pay = AddPay(column);
    screen._currencyImage = pay.Currency;
    screen._paymentRate = pay.Amount;
    screen._totalTime = AddText(column, "Time", "", 28, Faded);
    screen._confirmButton = AddButton(column, "Start", "", Clay);
    screen._confirmText = screen._confirmButton->GetInChildren<UiText>(Inactive::Included);
    screen._closeButton = AddLocalizedButton(column, "Close", "JobClose", Leaf);
}

void BuildEndOfJob(SceneNode& root) {
    auto& screen = root.Add<EndActivityScreenView>();
    SceneNode& column = AddLocalizedColumn(root, "EndOfJobTitle", "EndOfJobText");
    screen._currencyIcons = AssetOf(BuildCurrencyIcons);
    const Pay pay = AddPay(column);
    screen._currencyImage = pay.Currency;
    screen._amount = pay.Amount;
    screen._confirmButton = AddLocalizedButton(column, "Confirm", "EndOfJobConfirm", Clay);
    screen._closeButton = AddLocalizedButton(column, "Close", "EndOfJobClose", Leaf);
}

}

void ConfigureJob(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Job", BuildJob);
}

void ConfigureEndOfJob(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "End of job", BuildEndOfJob);
}

}
