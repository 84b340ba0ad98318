#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Tells the player about a round before he sets out. Its buttons do not close it: their callbacks see to
// that.
class DeliveryStartPopup final : public ScreenFlow::PopupBase {
public:
    using ButtonInfo = UI::GenericPopup::Args::ButtonInfo;

    // What it is shown with.
    struct Args {
        std::string Title;
        std::string Body;
        ButtonInfo PrimaryButtonInfo;
        ButtonInfo SecondaryButtonInfo;
        std::vector<BuildingType> Targets;
    };

    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Engine::UiText> _body;
    Engine::Handle<Engine::UiText> _continueButtonText;
    Engine::Handle<Engine::UiText> _cancelButtonText;
    Engine::Handle<Tools::TweenButton> _continueButton;
    Engine::Handle<Tools::TweenButton> _cancelButton;
    // Further targets are not shown.
    std::vector<Engine::Handle<DeliveryIconHolder>> _targets;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    std::optional<Args> _args;
};

}
