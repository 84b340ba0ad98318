#include "activities/shooter/hud/ShooterGameInfoScore.h"

#include "activities/shooter/hud/CurrentZone.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

void ShooterGameInfoScore::OnEnabled() {
    _round = CurrentZone();
    if (_round)
        _round->OnScoreUpdate().Subscribe(this, &ShooterGameInfoScore::SetScore);
    _text->SetText(Engine::ToText(_round ? _round->Score() : 0));
}

void ShooterGameInfoScore::OnDisabled() {
    if (_round)
        _round->OnScoreUpdate().Unsubscribe(this, &ShooterGameInfoScore::SetScore);
}

void ShooterGameInfoScore::SetScore(int score) {
    _text->SetText(Engine::ToText(score));
    if (score != 0)
        _counterUpAnimation->SetActive(true);
}

}
