#pragma once

#include "animation/AnimatorController.h"
#include "content/sounds/Sounds.h"
#include "physics/BoxCollider.h"
#include "things/switches/InteractionReceiver.h"

namespace Content {

// The two animations of a thing that is switched on and off, like a door. Their curves name parts by the
// paths below the object, and begin at the parts' initial places.
struct SwitchClips {
    Engine::AnimationClip& On;
    Engine::AnimationClip& Off;
};

// Builds an animator controller that plays nothing at first, then the clips for the triggers "On" and "Off".
void BuildSwitchController(Engine::AnimatorController& controller, const SwitchClips& clips);

// Makes the object an entity that is switched on or off for all players, with a sound. The id must be the
// same in all clients.
Quenlow::Zimbary::InteractionReceiver& MakeSwitched(Engine::SceneNode& node, std::string id,
    Engine::AnimatorController& controller, SimpleAudioEventData& sound);

// Lets players through the leaf of a door or gate unless it is closed. An open or swinging leaf would wedge a
// player who stands beside it, so that he can't walk away.
class SolidWhileClosed final : public Engine::Component {
public:
    Engine::Handle<Engine::BoxCollider> _collider;

    void OnLate() override;
};

}
