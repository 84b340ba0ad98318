#pragma once

#include "foundation/services/ServiceLocator.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EnemyShooterFeature.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::NPC {

// A button that asks the game server to begin a round.
class TestGameStart final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _gameStartButton;

    void OnStarted() override { _gameStartButton->OnClick().Subscribe(this, &TestGameStart::StartGame); }

private:
    void StartGame() {
        const auto connections = Utils::ServiceLocator::Get<Connection::ConnectionController>();
        connections->Connection()->ShooterFeature->SendGameStart();
    }
};

}
