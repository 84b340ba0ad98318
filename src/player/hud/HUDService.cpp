#include "player/hud/HUDService.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

void HUDService::RegisterHUD(HUDController& hud) {
    _hud = hud;
    SetShown(_isShown);
}

void HUDService::UnregisterHUD(const Engine::Handle<HUDController>& hud) {
    if (_hud == hud)
        _hud = nullptr;
}

void HUDService::Restore(HUDController& hud) const {
    if (_hud != &hud)
        return;
    for (const Request& request : {_controls, _posture, _shooterGameInfo, _delivery, _cinematic}) {
        if (request)
            request(hud);
    }
}

void HUDService::SetShown(bool isShown) {
    _isShown = isShown;
    if (_hud)
        _hud->Node().SetActive(isShown);
}

}
