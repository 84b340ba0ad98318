/*
 * Ties a board to the zone's high score controller from its start to its destruction. The portrait
 * stays hidden until the controller hands over a record, which then replaces the empty state.
 */
#include "activities/shooter/highscore/HighScoreView.h"

#include "activities/shooter/ShooterGameService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

using namespace Engine;

namespace {

// The controller of the room's zone, or none.
Ref<ShooterHighScoreController> FindController() {
    // Both the service and its zone are checked, so a board can start or be destroyed while either
    // is absent.
    const auto service = Utils::ServiceLocator::TryGet<ShooterGameService>();
    return service && service->ShooterGameController()
               ? service->ShooterGameController()->HighScoreController()
               : nullptr;
}

}

void HighScoreView::OnStarted() {
    _playerThumb->Node().SetActive(false);
    if (const auto controller = FindController()) {
        // Registered boards get later records through Refresh. The request covers a record that
        // was known before this board started.
        controller->RegisterView(*this);
        controller->RequestHighScore(*this);
    }
}

void HighScoreView::OnDestroyed() {
    if (const auto controller = FindController())
        controller->UnregisterView(*this);
}

void HighScoreView::UpdateHighScore(const Ref<Sprite>& thumb, int score, const std::string& name) {
    _score->SetText(_scoreKey.Localize(score));
    _playerThumb->SetSprite(thumb);
    _playerName->SetText(name);
    _playerThumb->Node().SetActive(true);
    _emptyState->SetActive(false);
}

}
