#pragma once

#include "ui/popups/GenericPopup.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// A popup that is answered once. Its buttons can be pressed while it is still opening, and again
// until it has closed, but only the first one takes effect.
class Question final : public Engine::Counted {
public:
    // The callback for a button or the cross: runs the action, if there is one, then closes the popup.
    Engine::Callback<void()> Answer(Engine::Callback<void()> action = {});

    // Shows the question as a message.
    void Show(const GenericPopup::Args& args, ScreenFlow::WhenBusy whenBusy = ScreenFlow::WhenBusy::Drop);
    // Shows the question in another popup. The arguments contain the answers.
    void Show(Engine::Handle<ScreenFlow::PopupConfig> popup, ScreenFlow::ScreenArguments args,
        ScreenFlow::WhenBusy whenBusy);

private:
    void OnShown(const Engine::Handle<ScreenFlow::ScreenBase>& popup);
    // Does nothing while the popup is opening.
    void Close() const;

    Engine::Handle<ScreenFlow::PopupBase> _popup;
    bool _isAnswered = false;
};

}
