#pragma once

#include "engine/ui/UiText.h"
#include "flow/GameController.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Shows the key of an action, and updates it when the player remaps the action.
class InputRemapper final : public Engine::Component {
public:
    using InputEventIds = Main::GameController::InputEventIds;

    Engine::Handle<Engine::UiText> _keyBinding;
    InputEventIds _inputId{};

    void OnCreated() override {
        if (const auto game = Utils::ServiceLocator::TryGet<Main::GameController>())
            game->OnButtonRemapped().Subscribe(this, &InputRemapper::OnButtonRemapped);
    }

private:
    void OnButtonRemapped(InputEventIds id, const std::string& label) {
        if (id == _inputId)
            _keyBinding->SetText(label);
    }
};

}
