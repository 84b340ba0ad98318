#pragma once

#include "engine/tasks/Task.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

enum class ScreenFlowCommandType : int { Trigger, MoveBack, ClosePopup };

// What becomes of a command that is sent while another one is carried out.
enum class WhenBusy : bool { Drop, Enqueue };

// Gets the element that was shown or hidden; none if a popup has closed and none is left.
using ScreenCallback = Engine::Callback<void(const Engine::Handle<ScreenBase>&)>;

// What the screen flow is asked to do.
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
    // Ends with the element that was triggered, or with none once it is certain that it does not come.
    const Engine::TaskSource<Engine::Handle<ScreenBase>> Shown;
};

}
