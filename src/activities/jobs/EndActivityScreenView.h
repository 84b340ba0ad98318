#pragma once

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "store/wallet/CurrencyIconReference.h"
#include "ui/buttons/TweenButton.h"
#include "ui/popups/DelayedAcceptanceScreenParams.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Asks the player whether to end his shift, and shows what it has paid so far. If he leaves the screen in any
// other way, the shift goes on.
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
    // Leaves the screen before answering, as the answer may open the next screen.
    void Answer(bool isAccepted);

    // None once it has been answered.
    Engine::Ref<Question> _question;
};

}
