#pragma once

#include "privateserver/screens/create/CreatePrivateServerController.h"
#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The popup in which the player names and creates his own server.
class CreatePrivateServerView final : public ScreenFlow::PopupBase, public ICreateServerScreenViewDelegate {
public:
    Engine::Handle<Onboarding::InputFieldWithError> _serverNameInputField;
    Engine::Handle<Tools::TweenButton> _createServerButton;
    Engine::Handle<Tools::TweenButton> _closeButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

    // --- For its controller ---

    Engine::EventPort<void()>& OnClose() override { return _onClose; }

    Engine::CancellationToken GetTokenOnDestroy() override { return LifeToken(); }

    Engine::Handle<ScreenFlow::PopupBase> PopupBase() override { return this; }

    void ShowInvalidNameError(std::string localizedError) override {
        _serverNameInputField->SetErrorMessage(std::move(localizedError));
    }

private:
    Engine::Event<void()> _onClose;
    Engine::Ref<CreatePrivateServerController> _controller;
};

}
