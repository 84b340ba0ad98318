#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Describes a round and lets the player accept it. The buttons do not close the popup: their callbacks must
// do so.
class DeliveryStartPopup final : public ScreenFlow::PopupBase {
public:
    using ButtonInfo = UI::GenericPopup::Args::ButtonInfo;

    // The popup's arguments.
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
    // Targets beyond this number are not shown.
    std::vector<Engine::Handle<DeliveryIconHolder>> _targets;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    std::optional<Args> _args;
};

}
