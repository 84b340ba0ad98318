#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Objects of a HUD layout that are switched together. An object in both lists is deactivated by ActivateState
// as well as by DeactivateState.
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
