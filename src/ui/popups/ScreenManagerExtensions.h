#pragma once

#include "engine/tasks/Disposable.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

class ScreenManagerExtensions {
public:
    ScreenManagerExtensions() = delete;

    // Enqueues a popup, and returns an object whose Dispose closes exactly this popup. If the popup could not
    // be opened, Dispose does nothing.
    static Engine::Task<Engine::Ref<Engine::IDisposable>> ShowControlledPopup(
        Engine::Handle<ScreenFlow::ScreenManager> self, Engine::Handle<ScreenFlow::PopupConfig> popup,
        ScreenFlow::ScreenArguments args = {});
};

}
