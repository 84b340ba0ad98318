#pragma once

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "store/wallet/CurrencyIconReference.h"
#include "ui/buttons/TweenButton.h"
#include "ui/popups/DelayedAcceptanceScreenParams.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Asks whether to end the shift, and shows what it has paid so far. Whoever leaves the screen in another way
// stays at work.
class EndActivityScreenView final : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<UI::CurrencyIconReference> _currencyIcons;
    Engine::Handle<Engine::UiText> _amount;
    Engine::Handle<Engine::UiImage> _currencyImage;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Tools::TweenButton> _confirmButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    using Question = Utils::ScreenParams::DelayedAcceptanceScreenParams;

    void ShowEarnings();
    void Confirm();
    // Goes back first: the answer may lead to the next screen.
    void Answer(bool isAccepted);

    // None once it is being answered.
    Engine::Ref<Question> _question;
};

}
