#pragma once

#include "engine/tasks/Disposable.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::ScreenFlow {

// Base of screens with a controller. Show() creates the controller, which is disposed when the screen is
// hidden or destroyed.
class AControlledScreen : public ScreenBase {
public:
    Engine::Routine Hide(ScreenArguments) override {
        DisposeController();
        co_return;
    }

    void OnDestroyed() override { DisposeController(); }

    // None while the screen is not shown.
    const Engine::Ref<Engine::IDisposable>& Controller() const { return _controller; }

protected:
    void SetController(Engine::Ref<Engine::IDisposable> controller) { _controller = std::move(controller); }

private:
    void DisposeController() {
        if (const auto controller = std::exchange(_controller, nullptr))
            controller->Dispose();
    }

    Engine::Ref<Engine::IDisposable> _controller;
};

}
