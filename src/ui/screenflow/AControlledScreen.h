#pragma once

#include "engine/tasks/Disposable.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

// Base of the screens for which a controller acts: from Show(), which makes it, until the screen hides or
// goes.
class AControlledScreen : public ScreenBase {
public:
    Engine::Routine Hide(ScreenArguments) override {
        EndController();
        co_return;
    }

    void OnDestroyed() override { EndController(); }

    // None while the screen is not shown.
    const Engine::Ref<Engine::IDisposable>& Controller() const { return _controller; }

protected:
    void SetController(Engine::Ref<Engine::IDisposable> controller) { _controller = std::move(controller); }

private:
    void EndController() {
        if (const auto controller = std::exchange(_controller, nullptr))
            controller->Dispose();
    }

    Engine::Ref<Engine::IDisposable> _controller;
};

}
