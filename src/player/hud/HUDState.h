#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Objects of a HUD layout that are switched together. What stands in both lists ends switched off by
// ActivateState, and by DeactivateState too.
class HUDState {
public:
    std::vector<Engine::Handle<Engine::SceneNode>> _objectsToActivate;
    std::vector<Engine::Handle<Engine::SceneNode>> _objectsToDeactivate;

    bool IsActive() const { return _isActive; }

    void ActivateState() {
        SetActive(_objectsToActivate, true);
        SetActive(_objectsToDeactivate, false);
        _isActive = true;
    }

    void DeactivateState() {
        SetActive(_objectsToDeactivate, true);
        SetActive(_objectsToActivate, false);
        _isActive = false;
    }

    static void SetActive(const std::vector<Engine::Handle<Engine::SceneNode>>& objects, bool isActive) {
        for (const Engine::Handle<Engine::SceneNode>& object : objects)
            object->SetActive(isActive);
    }

private:
    bool _isActive = false;
};

}
