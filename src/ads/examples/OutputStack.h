#pragma once

#include "engine/ui/UiText.h"

namespace QLCore::Ads::Utils {

// A log on the screen, with the latest line on top.
class OutputStack final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _outputText;

    void OnStarted() override { _outputText->SetText(""); }

    void StackLog(const std::string& log) { _outputText->SetText(log + "\n" + _outputText->Text()); }
};

}
