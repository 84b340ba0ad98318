#pragma once

#include "engine/ui/UiText.h"
#include "flow/GameController.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Shows the key for an action, also after the player has chosen another one.
class InputRemapper final : public Engine::Component {
public:
    using InputEventIds = Main::GameController::InputEventIds;

    Engine::Handle<Engine::UiText> _keyBinding;
    InputEventIds _inputId{};

    void OnCreated() override {
        Utils::ServiceLocator::Get<Main::GameController>()->OnButtonRemapped().Subscribe(
            this, &InputRemapper::OnButtonRemapped);
    }

private:
    void OnButtonRemapped(InputEventIds id, const std::string& label) {
        if (id == _inputId)
            _keyBinding->SetText(label);
    }
};

}
