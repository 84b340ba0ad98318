#pragma once

#include "boot/choosetheme/ChooseThemeButton.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

class ChooseThemeController;

// The screen after the connection screen, on which the player chooses a kind of world.
class ChooseThemeScreen final : public ScreenFlow::ScreenBase {
public:
    std::vector<Engine::Handle<ChooseThemeButton>> _buttons;

    Engine::EventPort<void(ServerThemeType)>& ThemeSelected() { return _themeSelected; }

    // Its argument is ChooseThemeController::Args.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    // Lets the player choose again. After each choice, all buttons are disabled.
    void EnableButtons() const { SetInteractable(true); }

    void OnCreated() override;

private:
    void OnThemeSelected(ServerThemeType type);
    void SetInteractable(bool isInteractable) const;

    Engine::Ref<ChooseThemeController> _controller;
    Engine::Event<void(ServerThemeType)> _themeSelected;
};

}
