#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/WorldText.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HighScore {

// A board in the zone that shows the room's champion. It must be in the same scene as the zone.
class HighScoreView final : public Engine::Component {
public:
    Engine::Handle<Engine::SpriteRenderer> _playerThumb;
    Engine::Handle<Engine::WorldText> _score;
    Engine::Handle<Engine::WorldText> _playerName;
    // Shown until there is a record.
    Engine::Handle<Engine::SceneNode> _emptyState;
    // Has a placeholder for the score.
    Localization::LocalizationKey _scoreKey;

    void UpdateHighScore(const Engine::Ref<Engine::Sprite>& thumb, int score, const std::string& name);

    void OnStarted() override;
    void OnDestroyed() override;
};

}
