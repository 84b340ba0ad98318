/*
 * Declares the popup's view, which is also the delegate its controller talks to. The view holds
 * the controller by a Ref, while the controller has only a Handle back and tests it after waiting.
 */
#pragma once

#include "privateserver/screens/create/CreatePrivateServerController.h"
#include "ui/components/ClosableView.h"
#include "ui/fields/InputFieldWithError.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The popup in which the player names and creates his own server.
class CreatePrivateServerView final
    : public UI::ClosableView<ScreenFlow::PopupBase, ICreateServerScreenViewDelegate> {
public:
    // Both fields must be set before OnCreated, which uses them without a test.
    Engine::Handle<Onboarding::InputFieldWithError> _serverNameInputField;
    Engine::Handle<Tools::TweenButton> _createServerButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

    void OnStarted() override;

    // --- For its controller ---

    Engine::Handle<ScreenFlow::PopupBase> PopupBase() override { return this; }

    void ShowInvalidNameError(std::string localizedError) override {
        _serverNameInputField->SetErrorMessage(std::move(localizedError));
    }

private:
    // Empty until Show creates it from the popup's argument.
    Engine::Ref<CreatePrivateServerController> _controller;
};

}
