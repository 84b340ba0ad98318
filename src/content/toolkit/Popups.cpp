#include "content/toolkit/Popups.h"

#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Signs.h"
#include "ui/buttons/Spinning.h"
#include "ui/popups/GenericPopup.h"
#include "ui/popups/PopupShade.h"
#include "ui/popups/WaitingPopup.h"

namespace Content {

using namespace Engine;
using Quenlow::ScreenFlow::BackKeyBehaviourOverride;
using Quenlow::Zimbary::Gameplay::UI::GenericPopup;
using Quenlow::Zimbary::Gameplay::UI::PopupShade;
using Quenlow::Zimbary::Gameplay::WaitingPopup::WaitingPopup;

namespace {

constexpr Color32 Shade(40, 30, 44, 90);

SceneNode& AddPopupPlate(SceneNode& popup, const Vector2& size) {
    auto& shade = popup.Add<UiImage>();
    shade.Rectangle().Fill();
    shade.SetColor(Shade);
    popup.Add<PopupShade>();
    UiImage& plate = AddPlate(popup, "Plate", Paper);
    plate.Rectangle().Place({0.5f, 0.5f}, size);
    auto& grow = plate.Node().Add<ScaleTween>();
    grow._from = Vector3(0.8f);
    grow._to = Vector3(1);
    grow._easing = Easing::OutBack;
    grow._duration = 0.25f;
    grow._playsWhenEnabled = true;
    return plate.Node();
}

void BuildMessage(SceneNode& root) {
    SceneNode& plate = AddPopupPlate(root, {860, 440});
    auto& popup = root.Add<GenericPopup>();
    popup._title = AddText(plate, "Title", "", 48);
    popup._title->SetBold(true);
    popup._title->Rectangle().Fill(60, 300, 140, 50);
    popup._body = AddText(plate, "Body", "", 30, Faded);
    popup._body->SetHasTags(true);
    popup._body->Rectangle().Fill(60, 150, 60, 140);

    popup._continueButton = AddButton(plate, "Continue", "", Clay);
    popup._continueButton->Rectangle().Place({1, 0}, {360, 84}, {-240, 92});
    popup._cancelButton = AddButton(plate, "Cancel", "", Leaf);
    popup._cancelButton->Rectangle().Place({0, 0}, {360, 84}, {240, 92});
    popup._closeButton = AddButton(plate, "Close", "×", Faded);
    popup._closeButton->Rectangle().Place({1, 1}, {84, 84}, {-72, -72});
    popup._closeButton->GetInChildren<UiText>()->SetFontSize(48);
    popup._buttonText = popup._continueButton->GetInChildren<UiText>(Inactive::Included);
    popup._cancelButtonText = popup._cancelButton->GetInChildren<UiText>(Inactive::Included);
}

void BuildWaiting(SceneNode& root) {
    AddSpinner(AddPopupPlate(root, {480, 260}), Localized("Waiting"));
    root.Add<WaitingPopup>().BackKeyBehaviourOverride = BackKeyBehaviourOverride::NotAllowed;
}

}

SceneNode& AddPopupColumn(SceneNode& popup, float width, std::string title) {
    SceneNode& column = AddPopupPlate(popup, {width, 400});
    auto& layout = column.Add<VerticalLayout>();
    layout.SetPadding({60, 60, 48, 48});
    layout.SetSpacing(18);
    layout.SetExpands(true, false);
    column.Add<ContentFitter>().SetFits(false, true);
    AddText(column, "Title", std::move(title), 48).SetBold(true);
    return column;
}

UiImage& AddSpinningRing(SceneNode& parent, float size) {
    auto& ring = AddWidget<UiImage>(parent, "Ring");
    ring.SetSprite(WaitingRing());
    ring.SetColor(Clay);
    ring.Rectangle().Place({0.5f, 0.5f}, Vector2(size));
    ring.SetTakesPointer(false);
    ring.SetFill(FillMethod::Radial);
    ring.SetFillAmount(0.7f);
    ring.Node().Add<Quenlow::Zimbary::Tools::Spinning>();
    return ring;
}

void AddSpinner(SceneNode& parent, std::string text) {
    AddSpinningRing(parent, 84).Rectangle().SetAnchoredPosition({0, 30});
    AddText(parent, "Text", std::move(text), 30, Ink, Alignment::LowerCenter).Rectangle().Fill(0, 40, 0, 0);
}

void ConfigureMessage(AddressablePopupConfig& config) {
    config.SetName("Message");
    config._asset->_assetReference = BuildMessage;
}

void ConfigureWaiting(AddressablePopupConfig& config) {
    config.SetName("Waiting");
    config._asset->_assetReference = BuildWaiting;
}

}
