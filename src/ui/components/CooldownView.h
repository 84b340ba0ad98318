#pragma once

#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows how long something still rests.
class CooldownView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;

    // The text is what TimeConverter makes of the time.
    void UpdateTime(std::string formattedTime) { _text->SetText(std::move(formattedTime)); }

    void Show() { Node().SetActive(true); }

    void Hide() { Node().SetActive(false); }
};

}
