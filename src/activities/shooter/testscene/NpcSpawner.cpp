#include "activities/shooter/testscene/NpcSpawner.h"

#include "activities/shooter/enemies/Enemy.h"
#include "engine/scene/Template.h"

namespace Quenlow::Zimbary::Gameplay::NPC {

using namespace Engine;

void NpcSpawner::SpawnIteration(int iteration) {
    for (int column = 0; column <= iteration; ++column) {
        for (int row = 0; row <= iteration; ++row) {
            Handle<SceneNode>& npc = _spawnedObjects[{column, row}];
            if (npc)
                continue;
            const Vector3 offset(
                _xDirectionDelta * static_cast<float>(column), 0, _yDirectionDelta * static_cast<float>(row));
            npc = Copy(*_baseNpcTemplate,
                Placement{.Position = _initialPosition->Position() + offset, .Rotation = Quaternion()});
            npc->Require<Shooter::Enemy::Enemy>().SetWalk(true);
        }
    }
    _iterationFeedback->SetText(std::to_string(_spawnedObjects.size()));
}

}
