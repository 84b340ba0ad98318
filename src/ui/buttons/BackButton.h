#pragma once

#include "foundation/services/ServiceLocator.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Returns to the previous screen when the TweenButton on the same object is clicked.
class BackButton final : public Engine::Component {
public:
    void OnStarted() override {
        _screenManager = Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>();
        Get<Tools::TweenButton>()->OnClick().Subscribe(this, &BackButton::OnClick);
    }

private:
    void OnClick() { _screenManager->MoveBack(); }

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
};

}
