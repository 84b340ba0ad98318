/*
 * Builds two pages of buttons, one for popups and one for toasts. Popups go to the screen manager
 * with a configuration asset, and toasts go to the ToastService, which is looked up at each click.
 * Some actions lead to others: a message can open the next message over itself, and the button of
 * an offer answers with another toast.
 */
#include "content/tour/Messages.h"

#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/popups/GenericPopup.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/toasts/ToastService.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ToastSystem;
using Quenlow::Zimbary::Gameplay::UI::GenericPopup;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using Quenlow::Zimbary::Gameplay::Utils::Extensions::ScreenManagerExtensions;
using Quenlow::Zimbary::Localization::LocalizationKey;

namespace {

// --- Popups ---

void ShowMessage() {
    // This is the depth in the stack and not a running count: over two open popups the message is
    // number 3, and after closing it the next one is number 3 again.
    const int number = Screens().PopupStackCount() + 1;
    // Closes whichever popup is in front, not a particular message.
    const auto close = [] { Screens().CloseForegroundPopup(); };
    const std::string body = "Each popup lies over the one before it. The Escape key closes the latest.";
    Screens().SendTrigger(AssetOf(ConfigureMessage),
        GenericPopup::Args(fmt::format("Message {}", number), body, {"One more", ShowMessage},
            GenericPopup::Args::ButtonInfo("Close", close), close));
}

// Holds the popup open through the disposable that it receives: the popup stays during the delay,
// and Dispose takes it away without a click.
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
    // The click handler doesn't wait for the task. Forget lets it run on after the handler has
    // returned.
    AddButton(column, "Wait", "Wait a moment", Clay, [] { WaitAMoment().Forget(); });
    AddBackButton(column);
}

// --- Toasts ---

void ShowToast(DefaultToastType kind, const char* text) {
    ServiceLocator::Get<ToastService>()->ShowToast(kind, {"Waiting", text});
}

void ConfigureOffer(ToastViewConfig& config) {
    config._backgroundColor = Ink;
    // The button can be pressed only while the toast is there, so this is also the time for an
    // answer.
    config._durationInSeconds = 3;
}

// The lambda is kept for the toast's button and doesn't run when the offer appears.
void OfferFriendship() {
    ServiceLocator::Get<ToastService>()->ShowToast(Make<InteractableToastIntent>(AssetOf(ConfigureOffer),
        LocalizationKey("Waiting", "Noa would like to be your friend."),
        [] { ShowToast(DefaultToastType::Success, "You are friends."); }));
}

void BuildToastsPage(SceneNode& root) {
    SceneNode& column = MakePage(root, "Toasts", "Short messages that come and go by themselves.");
    AddButton(column, "News", "Some news", Clay,
        [] { ShowToast(DefaultToastType::Default, "The baker has opened."); });
    AddButton(column, "Success", "A success", Clay,
        [] { ShowToast(DefaultToastType::Success, "Your house is saved."); });
    AddButton(
        column, "Error", "An error", Clay, [] { ShowToast(DefaultToastType::Error, "This name is taken."); });
    AddButton(column, "Offer", "One with a button", Clay, OfferFriendship);
    AddBackButton(column);
}

}

void ConfigurePopupsPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "Popups", BuildPopupsPage);
}

void ConfigureToastsPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "Toasts", BuildToastsPage);
}

}
