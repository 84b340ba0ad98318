#pragma once

#include "avatar/portraits/PlayerThumbGeneratorController.h"
#include "engine/graphics/Sprite.h"
#include "protocol/enemyShooter.pb.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

// The room's record, and a portrait of its holder.
class HighScoreModel final : public Engine::Counted,
                             public Engine::IDisposable,
                             public PlayerThumbGenerator::IThumbReceiver {
public:
    // Requests the record from the server. Calls scoreUpdate with each new portrait.
    explicit HighScoreModel(Engine::Callback<void()> scoreUpdate);

    // 0 while there is no record.
    int HighScore() const { return _highScore; }

    const std::string& Nickname() const { return _nickname; }

    const Gameplay::Server::DataStructures::UserId& UserId() const { return _userId; }

    // None until the first portrait has been made.
    const Engine::Ref<Engine::Sprite>& Thumb() const { return _thumb; }

    Engine::EventPort<void()>& HighScoreUpdated() { return _highScoreUpdated; }

    void ReceiveScoreUpdate(const Gameplay::Server::Generated::UpdateRoomHighScore& update);

    void ReceiveThumb(const std::string& userId, const Engine::Ref<Engine::Texture>& thumb) override;

    void Dispose() override;

private:
    int _highScore = 0;
    std::string _nickname;
    Gameplay::Server::DataStructures::UserId _userId;
    // The request for the latest portrait.
    Engine::Ref<PlayerThumbGenerator::PlayerThumbRequest> _request;
    Engine::Ref<Engine::Sprite> _thumb;
    Engine::Event<void()> _highScoreUpdated;
};

}
