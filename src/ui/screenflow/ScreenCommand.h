#pragma once

#include "engine/tasks/Task.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

enum class ScreenFlowCommandType : int { Trigger, MoveBack, ClosePopup };

// What happens to a command that is sent while another one is being executed.
enum class WhenBusy : bool { Drop, Enqueue };

// Receives the element that was shown or hidden, or none if no popup is left after one was closed.
using ScreenCallback = Engine::Callback<void(const Engine::Handle<ScreenBase>&)>;

// A request to the screen manager.
struct ScreenCommand {
    ScreenCommand(ScreenFlowCommandType type, Engine::Handle<Engine::Object> o, ScreenArguments args,
        ScreenCallback onShow, ScreenCallback onHide)
        : Type(type)
        , Object(std::move(o))
        , Args(std::move(args))
        , OnShow(std::move(onShow))
        , OnHide(std::move(onHide)) {}

    const ScreenFlowCommandType Type;
    // The configuration to show, or the popup to close.
    const Engine::Handle<Engine::Object> Object;
    const ScreenArguments Args;
    const ScreenCallback OnShow;
    const ScreenCallback OnHide;
    // Completes with the element that was triggered, or with none if it cannot be shown.
    const Engine::TaskSource<Engine::Handle<ScreenBase>> Shown;
};

}
