/*
 * Lets a popup be answered once, however many of its buttons are pressed. Answer wraps the action
 * of a button, Show sends the popup to the screen manager, and OnShown stores it once it exists.
 * An answer may come before that, so both the answer and OnShown can close the popup.
 */
#include "ui/popups/Question.h"

#include "foundation/callbacks/ActionExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenconfigs/ScreenRegistry.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

Callback<void()> Question::Answer(Callback<void()> action) {
    // The reference keeps the question alive as long as a button holds the callback.
    return [self = Ref(this), action = std::move(action)] {
        // The flag is set before the action runs, so a second press during the action is ignored
        // too.
        if (std::exchange(self->_isAnswered, true))
            return;
        Vostra::VXCore::Utils::Extensions::Fire(action);
        self->Close();
    };
}

void Question::Show(const GenericPopup::Args& args, WhenBusy whenBusy) {
    Show(ServiceLocator::Get<Main::ScreenRegistry>()->Generic(), args, whenBusy);
}

void Question::Show(
    Handle<ScreenFlow::PopupConfig> popup, ScreenFlow::ScreenArguments args, WhenBusy whenBusy) {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        std::move(popup), std::move(args), whenBusy, {this, &Question::OnShown});
}

void Question::OnShown(const Handle<ScreenFlow::ScreenBase>& popup) {
    _popup = popup.As<ScreenFlow::PopupBase>();
    // The answer came while there was no popup to close yet, so it is closed now.
    if (_isAnswered)
        Close();
}

void Question::Close() const {
    if (_popup)
        ServiceLocator::Get<ScreenManager>()->ClosePopup(_popup, {}, WhenBusy::Enqueue);
}

}
