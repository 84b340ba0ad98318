#pragma once

#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows the remaining time of a cooldown.
class CooldownView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;

    // The text is a time that TimeConverter has formatted.
    void UpdateTime(std::string formattedTime) { _text->SetText(std::move(formattedTime)); }

    void Show() { Node().SetActive(true); }

    void Hide() { Node().SetActive(false); }
};

}
