#pragma once

#include "engine/graphics/Camera.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Behaviours {

// Turns its object the way that the main camera looks, whichever camera draws it.
class FaceToCamera final : public Engine::Component {
public:
    void OnWillRender(Engine::Camera&) override {
        if (const Engine::Handle<Engine::Camera> main = Engine::Camera::Main())
            Transform().SetRotation(Engine::LookRotation(main->Transform().Forward()));
    }
};

}
