#pragma once

#include "engine/tasks/Disposable.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

class ScreenManagerExtensions {
public:
    ScreenManagerExtensions() = delete;

    // Opens a popup, in its turn, and gives what closes exactly this one. If it cannot open, that closes
    // nothing.
    static Engine::Task<Engine::Ref<Engine::IDisposable>> ShowControlledPopup(
        Engine::Handle<ScreenFlow::ScreenManager> self, Engine::Handle<ScreenFlow::PopupConfig> popup,
        ScreenFlow::ScreenArguments args = {});
};

}
