#include "content/toolkit/Popups.h"

#include "content/toolkit/Look.h"
#include "ui/buttons/Spinning.h"
#include "ui/popups/GenericPopup.h"
#include "ui/popups/PopupShade.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/popups/WaitingPopup.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using Quenlow::Zimbary::Gameplay::UI::GenericPopup;
using Quenlow::Zimbary::Gameplay::UI::PopupShade;
using Quenlow::Zimbary::Gameplay::Utils::Extensions::ScreenManagerExtensions;

namespace {

constexpr Color32 Shade(40, 30, 44, 90);

// Puts each popup a little aside, so that those below it can be seen.
class StackedPlate final : public UiComponent {
public:
    void OnCreated() override {
        const float step = 44.0f * static_cast<float>(Screens().PopupStackCount() % 5);
        Rectangle().SetAnchoredPosition({step, -step});
    }
};

// A darkened screen with a plate in its middle that grows into view.
SceneNode& AddPopupPlate(SceneNode& root, const Vector2& size) {
    auto& shade = root.Add<UiImage>();
    shade.Rectangle().Fill();
    shade.SetColor(Shade);
    root.Add<PopupShade>();
    UiImage& plate = AddPlate(root, "Plate", Paper);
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
    plate.Add<StackedPlate>();
    auto& popup = root.Add<GenericPopup>();
    popup._title = AddText(plate, "Title", "", 48);
    popup._title->SetBold(true);
    popup._title->Rectangle().Fill(60, 300, 140, 50);
    popup._body = AddText(plate, "Body", "", 30, Faded);
    popup._body->Rectangle().Fill(60, 150, 60, 140);

    popup._continueButton = AddButton(plate, "Continue", "", Clay);
    popup._continueButton->Rectangle().Place({1, 0}, {360, 84}, {-240, 92});
    popup._cancelButton = AddButton(plate, "Cancel", "", Leaf);
    popup._cancelButton->Rectangle().Place({0, 0}, {360, 84}, {240, 92});
    popup._closeButton = AddButton(plate, "Close", "×", Faded);
    popup._closeButton->Rectangle().Place({1, 1}, {64, 64}, {-62, -62});
    popup._buttonText = popup._continueButton->GetInChildren<UiText>(Inactive::Included);
    popup._cancelButtonText = popup._cancelButton->GetInChildren<UiText>(Inactive::Included);
}

void BuildWaiting(SceneNode& root) {
    SceneNode& plate = AddPopupPlate(root, {480, 260});
    auto& ring = AddPlate(plate, "Ring", Clay);
    ring.Rectangle().Place({0.5f, 0.5f}, {84, 84}, {0, 30});
    ring.SetFill(FillMethod::Radial);
    ring.SetFillAmount(0.7f);
    ring.Node().Add<Quenlow::Zimbary::Tools::Spinning>();
    AddPlate(ring.Node(), "Hole", Paper).Rectangle().Fill(14, 14, 14, 14);
    AddText(plate, "Text", "One moment …", 30, Ink, Alignment::LowerCenter).Rectangle().Fill(0, 40, 0, 0);
    root.Add<Quenlow::Zimbary::Gameplay::WaitingPopup::WaitingPopup>();
}

}

void ConfigureMessage(AddressablePopupConfig& config) {
    config.SetName("Message");
    config._asset->_assetReference = BuildMessage;
}

void ConfigureWaiting(AddressablePopupConfig& config) {
    config.SetName("Waiting");
    config._asset->_assetReference = BuildWaiting;
}

namespace {

void ShowMessage() {
    const int number = Screens().PopupStackCount() + 1;
    const auto close = [] { Screens().CloseForegroundPopup(); };
    const std::string body = "Each popup lies over the one before it. The Escape key closes the latest.";
    Screens().SendTrigger(AssetOf(ConfigureMessage),
        GenericPopup::Args(fmt::format("Message {}", number), body, {"One more", ShowMessage},
            GenericPopup::Args::ButtonInfo("Close", close), close));
}

Task<> WaitAMoment() {
    constexpr double Seconds = 2;
    const Ref<IDisposable> waiting =
        co_await ScreenManagerExtensions::ShowControlledPopup(Screens(), AssetOf(ConfigureWaiting));
    co_await Delay(Seconds);
    waiting->Dispose();
}

void BuildPopupsPage(SceneNode& root) {
    SceneNode& column = MakePage(root, "Popups", "They open over the screen that they belong to.");
    AddButton(column, "Message", "Show a message", Clay, ShowMessage);
    AddButton(column, "Wait", "Wait a moment", Clay, [] { WaitAMoment().Forget(); });
    AddBackButton(column);
}

}

void ConfigurePopupsPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "Popups", BuildPopupsPage);
}

}
