#pragma once

#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// The popup for messages: a title, a text, and up to three buttons. The buttons do not close the popup; their
// callbacks must do that.
class GenericPopup final : public ScreenFlow::PopupBase {
public:
    // The content of the popup. Show expects it as its arguments.
    struct Args {
        struct ButtonInfo {
            ButtonInfo(std::string text, Engine::Callback<void()> callback)
                : Text(std::move(text))
                , Callback(std::move(callback)) {}

            std::string Text;
            Engine::Callback<void()> Callback;
        };

        // The secondary button and the close button are shown only if they are given.
        Args(std::string title, std::string body, ButtonInfo primaryButtonInfo,
            std::optional<ButtonInfo> secondaryButtonInfo = {},
            Engine::Callback<void()> closeButtonCallBack = {})
            : Title(std::move(title))
            , Body(std::move(body))
            , CloseButtonCallBack(std::move(closeButtonCallBack))
            , PrimaryButtonInfo(std::move(primaryButtonInfo))
            , SecondaryButtonInfo(std::move(secondaryButtonInfo)) {}

        std::string Title;
        std::string Body;
        Engine::Callback<void()> CloseButtonCallBack;
        ButtonInfo PrimaryButtonInfo;
        std::optional<ButtonInfo> SecondaryButtonInfo;
    };

    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Engine::UiText> _body;
    Engine::Handle<Engine::UiText> _buttonText;
    Engine::Handle<Engine::UiText> _cancelButtonText;
    Engine::Handle<Tools::TweenButton> _continueButton;
    Engine::Handle<Tools::TweenButton> _cancelButton;
    Engine::Handle<Tools::TweenButton> _closeButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

private:
    void OnContinueClicked();
    void OnCancelClicked();
    void OnCloseClicked();

    std::optional<Args> _args;
};

}
