#pragma once

#include "engine/graphics/Camera.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Behaviours {

// Turns its object into the viewing direction of the main camera, whichever camera renders it.
class FaceToCamera final : public Engine::Component {
public:
    void OnWillRender(Engine::Camera&) override {
        if (const Engine::Handle<Engine::Camera> main = Engine::Camera::Main())
            Transform().SetRotation(Engine::LookRotation(main->Transform().Forward()));
    }
};

}
