/*
 * Declares the controller that the theme popup creates for itself, and which reacts to the popup's
 * events.
 */
#pragma once

#include "privateserver/screens/themes/PrivateServerThemeSelectionModel.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

// Declared here instead of included, because the popup's header includes this one.
class PrivateServerThemeSelectionPopup;

// Gives a private server the theme that its owner chooses.
class PrivateServerThemeSelectionController final : public Engine::Counted {
public:
    PrivateServerThemeSelectionController(PrivateServerThemeSelectionPopup& view,
        PrivateServerSettingsData settingsData, Engine::Callback<void()> close);

    void OnCloseScreen();
    void OnThemeSelected(const PrivateServerThemeSelectionCellData& theme);

private:
    // Takes the Ref by value, so that the coroutine has its own copy while it is suspended.
    Engine::Task<> ChangeTheme(Engine::Ref<PrivateServerThemeItem> theme);

    const Engine::Ref<PrivateServerThemeSelectionModel> _model;
    const Engine::Handle<PrivateServerThemeSelectionPopup> _view;
    const Engine::Callback<void()> _onClose;
};

}
