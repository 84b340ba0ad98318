#pragma once

#include "engine/ui/UiText.h"
#include "flow/GameController.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Main {

// Shows the key for a button of the HUD, also after the player has given it another one.
class KeyLabel final : public Engine::Component {
public:
    GameController::InputEventIds _inputId{};
    Engine::Handle<Engine::UiText> _label;

    void OnCreated() override {
        if (const auto game = Utils::ServiceLocator::TryGet<GameController>())
            game->OnButtonRemapped().Subscribe(this, &KeyLabel::OnButtonRemapped);
    }

private:
    void OnButtonRemapped(GameController::InputEventIds id, const std::string& label) {
        if (id == _inputId)
            _label->SetText(label);
    }
};

}
