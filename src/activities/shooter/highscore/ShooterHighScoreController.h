#pragma once

#include "activities/shooter/highscore/HighScoreModel.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

class HighScoreView;

// Shows the room's record on the boards of the zone.
class ShooterHighScoreController final : public Engine::Counted, public Engine::IDisposable {
public:
    ShooterHighScoreController();

    const Engine::Ref<HighScoreModel>& Model() const { return _model; }

    void RegisterView(HighScoreView& view);
    void UnregisterView(HighScoreView& view);

    // Shows the record on this board if it is known. Otherwise the board is updated when the record arrives.
    void RequestHighScore(HighScoreView& view) const;

    void ServerUpdatedHighScore(const Gameplay::Server::Generated::UpdateRoomHighScore& update) {
        _model->ReceiveScoreUpdate(update);
    }

    void Dispose() override { _model->Dispose(); }

private:
    // Shows the record on all boards.
    void Refresh() const;

    std::vector<Engine::Handle<HighScoreView>> _views;
    Engine::Ref<HighScoreModel> _model;
};

}
