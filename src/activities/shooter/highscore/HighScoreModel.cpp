#include "activities/shooter/highscore/HighScoreModel.h"

#include "foundation/downloads/Texture2DExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

using namespace Engine;
using Gameplay::Server::ProtobufExtensions;
using PlayerThumbGenerator::PlayerThumbRequest;
using PlayerThumbGenerator::PlayerThumbService;
using Utils::ServiceLocator;

namespace {

// The gesture of a champion in his portrait.
constexpr int ChampionPose = 200023;

}

HighScoreModel::HighScoreModel(Callback<void()> scoreUpdate) {
    _highScoreUpdated.Subscribe(std::move(scoreUpdate));
    const auto connections = ServiceLocator::Get<Connection::ConnectionController>();
    // Without a connection there is nothing to request: the next connection loads its own zone.
    if (const auto& connection = connections->Connection())
        connection->ShooterFeature->FetchHighScore();
}

void HighScoreModel::ReceiveScoreUpdate(const Gameplay::Server::Generated::UpdateRoomHighScore& update) {
    const auto& avatar = update.avatar();
    _highScore = update.score();
    // The hash that distinguishes players of the same name is not shown.
    _nickname = ProtobufExtensions::GetNicknamePartsSeparately(avatar.nickname()).front();
    _userId = Gameplay::Server::DataStructures::UserId(update.userid());
    _request =
        Make<PlayerThumbRequest>("HighScore_" + update.userid(), ProtobufExtensions::ToValue(avatar.dna()),
            std::make_shared<const std::vector<int>>(
                avatar.equippeditems().begin(), avatar.equippeditems().end()),
            true, ChampionPose);
    _request->AddThumbReceiver(this);
    ServiceLocator::Get<PlayerThumbService>()->ThumbGenerator()->GetNewPlayerThumb(_request);
}

void HighScoreModel::ReceiveThumb(const std::string& userId, const Ref<Texture>& thumb) {
    // The record may have been broken again while the portrait was being made.
    if (!_request || userId != _request->UserId())
        return;
    _thumb = Utils::ImageUtils::Sprite(thumb);
    _highScoreUpdated.Raise();
}

void HighScoreModel::Dispose() {
    _request = nullptr;
    _thumb = nullptr;
}

}
