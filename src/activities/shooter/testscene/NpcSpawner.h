#pragma once

#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"

#include <map>

namespace Quenlow::Zimbary::Gameplay::NPC {

// For the zombies' test scene: fills a square grid with zombies that walk on the spot. Each click makes it
// larger by a row and a column.
class NpcSpawner final : public Engine::Component {
public:
    // Has an Enemy on its root, and does not register itself as an entity.
    Engine::Handle<Engine::SceneNode> _baseNpcTemplate;
    Engine::Handle<Tools::TweenButton> _spawnNpcButton;
    // Shows the number of zombies.
    Engine::Handle<Engine::UiText> _iterationFeedback;
    // The corner from which the grid grows to the right and forwards.
    Engine::Handle<Engine::Transform> _initialPosition;
    float _xDirectionDelta = 3;
    float _yDirectionDelta = 3;

    void OnStarted() override { _spawnNpcButton->OnClick().Subscribe(this, &NpcSpawner::SpawnNpc); }

private:
    void SpawnNpc() { SpawnIteration(++_currentIteration); }

    void SpawnIteration(int iteration);

    // The zombies by column and row.
    std::map<std::pair<int, int>, Engine::Handle<Engine::SceneNode>> _spawnedObjects;
    int _currentIteration = -1;
};

}
