/*
 * Passes the record from the model to the registered boards. The model calls Refresh when a
 * portrait is ready, so the boards don't change as soon as a new score comes in.
 */
#include "activities/shooter/highscore/ShooterHighScoreController.h"

#include "activities/shooter/highscore/HighScoreView.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

using namespace Engine;

ShooterHighScoreController::ShooterHighScoreController()
    : _model(Make<HighScoreModel>(Callback<void()>(this, &ShooterHighScoreController::Refresh))) {}

void ShooterHighScoreController::RegisterView(HighScoreView& view) {
    // Duplicates aren't filtered: a board registered twice is updated twice, and UnregisterView
    // removes both entries.
    _views.emplace_back(view);
}

void ShooterHighScoreController::UnregisterView(HighScoreView& view) {
    std::erase(_views, Handle<HighScoreView>(view));
}

void ShooterHighScoreController::RequestHighScore(HighScoreView& view) const {
    // The portrait decides, not the score: until the first one is made, the board keeps its empty
    // state.
    if (_model->Thumb())
        view.UpdateHighScore(_model->Thumb(), _model->HighScore(), _model->Nickname());
}

void ShooterHighScoreController::Refresh() const {
    for (const Handle<HighScoreView>& view : _views)
        view->UpdateHighScore(_model->Thumb(), _model->HighScore(), _model->Nickname());
}

}
