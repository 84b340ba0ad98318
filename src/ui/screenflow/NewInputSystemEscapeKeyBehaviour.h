#pragma once

#include "ui/screenflow/IScreenFlowInputMapProvider.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

// Makes an input action the back key of the screen manager on the same object. Do not use it together with
// LegacyInputSystemEscapeKeyBehaviour: one key press would go back twice.
class NewInputSystemEscapeKeyBehaviour final : public Engine::Component {
public:
    // Subscribes to the provider's back action, which takes effect only while it is enabled.
    void Init(IScreenFlowInputMapProvider& provider) {
        if (Engine::InputAction* const action = provider.GetBackButtonAction())
            action->Performed().Subscribe(this, &NewInputSystemEscapeKeyBehaviour::OnBackKey);
    }

    void OnCreated() override { _screenManager = Get<ScreenManager>(); }

private:
    void OnBackKey(const Engine::InputActionContext&) { _screenManager->ProcessBackKey(); }

    Engine::Handle<ScreenManager> _screenManager;
};

}
