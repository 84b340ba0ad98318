#include "boot/choosetheme/ChooseThemeScreen.h"

#include "boot/choosetheme/ChooseThemeController.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using namespace Engine;

void ChooseThemeScreen::OnCreated() {
    for (const Handle<ChooseThemeButton>& button : _buttons)
        button->ButtonClicked().Subscribe(this, &ChooseThemeScreen::OnThemeSelected);
}

Routine ChooseThemeScreen::Show(ScreenFlow::ScreenArguments args) {
    _controller = Make<ChooseThemeController>(*this, args.As<ChooseThemeController::Args>());
    EnableButtons();
    return {};
}

Routine ChooseThemeScreen::Hide(ScreenFlow::ScreenArguments) {
    _controller->Dispose();
    _controller = nullptr;
    return {};
}

void ChooseThemeScreen::OnThemeSelected(ServerThemeType type) {
    SetInteractable(false);
    _themeSelected.Raise(type);
}

void ChooseThemeScreen::SetInteractable(bool isInteractable) const {
    for (const Handle<ChooseThemeButton>& button : _buttons)
        button->_button->SetInteractable(isInteractable);
}

}
