/*
 * Turns an open popup into a disposable: the coroutine waits until the popup is shown, and
 * disposing of the result queues its closing.
 */
#include "ui/popups/ScreenManagerExtensions.h"

#include "foundation/callbacks/LambdaDisposable.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

using namespace Engine;
using namespace ScreenFlow;

Task<Ref<IDisposable>> ScreenManagerExtensions::ShowControlledPopup(
    Handle<ScreenManager> self, Handle<PopupConfig> popup, ScreenArguments args) {
    const Handle<ScreenBase> shown = co_await self->Show(popup, args, WhenBusy::Enqueue);
    co_return Make<LambdaDisposable>([self, opened = shown.As<PopupBase>()] {
        // Either handle can be empty by now, as the result may outlive both objects.
        if (self && opened)
            self->ClosePopup(opened, {}, WhenBusy::Enqueue);
    });
}

}
