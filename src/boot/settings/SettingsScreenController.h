#pragma once

#include "audio/AudioService.h"
#include "boot/settings/SettingsScreenView.h"
#include "session/connection/ConnectionController.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// Handles the settings screen. Volumes apply at once; all settings are stored when the screen closes.
class SettingsScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    SettingsScreenController(
        SettingsScreenView& view, Engine::Handle<ScreenFlow::UIEntityBaseConfig> registerAccountPopup);

    void BindView(SettingsScreenView& view);
    void UnbindView();

    void Dispose() override;

private:
    // Calls visit(port, handler) for each event of the view.
    template <class F>
    void ForEachEvent(const F& visit);

    Engine::Task<> ShowUserEmail();

    void OnClose() { _screenManager->MoveBack(); }

    void OnRegister();
    void OnEmailVisibility();
    void OnDeleteAccount();
    void OnLogout();
    void OnSupport();
    void OnTermsOfService();
    void OnPrivacyPolicy();
    void OnMusicVolume(float volume);
    void OnSfxVolume(float volume);
    void OnShowOwnName(bool show);
    void OnShowOthersNames(bool show);
    void OnHighQuality(bool isHigh);

    const Engine::Handle<ScreenFlow::UIEntityBaseConfig> _registerAccountPopup;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    Engine::Handle<SettingsScreenView> _view;
    Engine::Ref<SettingsScreenModel> _model;
};

}
