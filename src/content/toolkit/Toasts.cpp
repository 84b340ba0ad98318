#include "content/toolkit/Toasts.h"

#include "boot/steps/InterfaceInitializers.h"
#include "boot/steps/PlayerInitializers.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Look.h"
#include "engine/scene/Template.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ToastSystem;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

constexpr Vector2 ToastSize(640, 96);
// Toasts lie over screens and popups.
constexpr int ToastOrder = 1000;

template <class View>
View& BuildView(SceneNode& root) {
    UiImage& plate = AddPlate(root, "Plate", Paper);
    plate.Rectangle().Fill();
    plate.SetTakesPointer(false);
    root.Ensure<Rectangle>().SetSizeDelta(ToastSize);
    root.Add<LayoutElement>().SetPreferredSize(ToastSize);
    root.Add<CanvasGroup>();
    auto& fade = root.Add<FadeTween>();
    fade._from = 0;
    fade._to = 1;
    auto& view = root.Add<View>();
    view._background = plate;
    view._showAnimation = fade;
    view._icon = AddWidget<UiImage>(plate, "Icon");
    view._icon->SetTakesPointer(false);
    view._messageText = AddText(plate.Node(), "Message", "", 30, Paper, Alignment::MiddleLeft);
    view._messageText->SetHasTags(true);
    view._messageText->Rectangle().Fill(36, 0, 36, 0);
    return view;
}

void BuildToast(SceneNode& root) {
    root.SetName("Toast");
    BuildView<ToastView>(root);
}

void BuildInteractableToast(SceneNode& root) {
    root.SetName("Toast with a button");
    auto& view = BuildView<InteractableToastView>(root);
    view._messageText->Rectangle().Fill(36, 0, 120, 0);
    // A ring around the button shows the time that is left.
    view._radialTimerImage = AddDisc(root, "Timer", Paper);
    view._radialTimerImage->SetTakesPointer(false);
    view._radialTimerImage->Rectangle().Place({1, 0.5f}, Vector2(80), {-62, 0});
    view._radialTimerImage->SetFill(FillMethod::Radial, FillOrigin::Top, false);
    UiImage& disc = AddDisc(root, "Accept", Clay);
    disc.Rectangle().Place({1, 0.5f}, Vector2(66), {-62, 0});
    AddText(disc.Node(), "Text", "✓", 42, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    WidenForThumbs(disc.Node(), 23);
    view._toastButton = MakeTweenButton(disc.Node());
}

// Lets the toasts hang from the upper edge, or stand on the lower one of a screen with LowToasts.
class ToastPlace final : public Component {
public:
    void OnEnabled() override { OnFrame(); }

    void OnFrame() override {
        const auto screens = ServiceLocator::TryGet<Quenlow::ScreenFlow::ScreenManager>();
        const auto screen = screens ? screens->CurrentScreenInstance() : nullptr;
        const bool isLow = screen && screen->Get<LowToasts>();
        const Alignment place = isLow ? Alignment::LowerRight : Alignment::UpperRight;
        if (auto& layout = *Get<VerticalLayout>(); layout.ChildAlignment() != place)
            layout.SetChildAlignment(place);
    }
};

void BuildCanvas(SceneNode& root) {
    root.SetName("Toasts");
    AddCanvas(root, ToastOrder);
    root.Add<CanvasRaycaster>();
    auto& layout = root.Add<VerticalLayout>();
    // Toasts hang below the HUD's upper row and the clocks of shifts and rounds, and to the left of the
    // buttons for the hand.
    layout.SetPadding({60, 132, 236, 24});
    layout.SetSpacing(16);
    layout.SetExpands(false, false);
    root.Add<ToastPlace>();
}

void ConfigurePlain(ToastViewConfig& config) {
    config._backgroundColor = Ink;
    config._durationInSeconds = 3;
}

void Inherit(ToastViewConfig& config, const Color32& color) {
    config._inheritedConfig = AssetOf(ConfigurePlain);
    config._overrideBackgroundColor = true;
    config._backgroundColor = color;
}

void ConfigureSuccess(ToastViewConfig& config) {
    Inherit(config, Leaf);
}

void ConfigureError(ToastViewConfig& config) {
    Inherit(config, Warning);
    config._sound = Ref(&AssetOf(BuildRefusal));
}

// Shown for longer, so that there is time to read who invites.
void ConfigureInvitation(ToastViewConfig& config) {
    Inherit(config, Ink);
    config._overrideDurationInSeconds = true;
    config._durationInSeconds = 12;
}

void ConfigureKinds(DefaultToastConfigs& configs) {
    configs._toastConfigs = {{DefaultToastType::Default, AssetOf(ConfigurePlain)},
        {DefaultToastType::Error, AssetOf(ConfigureError)},
        {DefaultToastType::Success, AssetOf(ConfigureSuccess)},
        {DefaultToastType::Interactable, AssetOf(ConfigurePlain)}};
}

}

Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeToastStep() {
    const auto step = Make<Quenlow::Zimbary::Gameplay::Initialization::ToastServiceInitializer>();
    step->_toastTemplate = TemplateOf<ToastView>(BuildToast);
    step->_interactableToastTemplate = TemplateOf<InteractableToastView>(BuildInteractableToast);
    step->_defaultToastConfigs = AssetOf(ConfigureKinds);
    step->_canvasTemplate = TemplateOf<Canvas>(BuildCanvas);
    return step;
}

Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeFriendToastStep() {
    const auto step = Make<Quenlow::Zimbary::Gameplay::Initialization::FriendToastServiceInitializer>();
    step->_friendshipInvitationReceivedToastConfig = AssetOf(ConfigureInvitation);
    step->_friendRequestToastConfig = AssetOf(ConfigureFriendRequestToast);
    return step;
}

void ConfigureFriendRequestToast(ToastViewConfig& config) {
    Inherit(config, Leaf);
}

void ConfigureQuestion(ToastViewConfig& config) {
    Inherit(config, Clay);
    config._overrideDurationInSeconds = true;
    config._durationInSeconds = 5;
}

}
