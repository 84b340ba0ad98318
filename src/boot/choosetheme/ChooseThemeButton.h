#pragma once

#include "engine/core/Event.h"
#include "ui/buttons/TweenButton.h"
#include "world/analytics/ChooseServerEvent.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using Analytics::GameAnalyticsEvent::ChooseThemeFlow::ServerThemeType;

// Leads to one kind of world. It can be pressed once.
class ChooseThemeButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _button;
    ServerThemeType _type = ServerThemeType::Default;

    Engine::EventPort<void(ServerThemeType)>& ButtonClicked() { return _buttonClicked; }

    void OnCreated() override { _button->OnClick().Subscribe(this, &ChooseThemeButton::OnButtonClick); }

private:
    void OnButtonClick() {
        _button->SetInteractable(false);
        _buttonClicked.Raise(_type);
    }

    Engine::Event<void(ServerThemeType)> _buttonClicked;
};

}
