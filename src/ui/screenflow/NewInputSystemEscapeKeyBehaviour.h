#pragma once

#include "ui/screenflow/IScreenFlowInputMapProvider.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::ScreenFlow {

// Lets an input action be the back key of the screen manager beside it, in place of
// LegacyInputSystemEscapeKeyBehaviour: with both, one press would go back twice.
class NewInputSystemEscapeKeyBehaviour final : public Engine::Component {
public:
    // From here on the provider's action leads back, while somebody has it switched on.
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
