/*
 * Ties an entity to the scene node that is given at construction; the handle is const, so it
 * cannot be reassigned.
 */
#pragma once

#include "engine/scene/SceneNode.h"
#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The scene object that shows an entity.
class ViewComponent final : public NoMessageComponent {
public:
    explicit ViewComponent(Engine::Handle<Engine::SceneNode> root)
        : Root(std::move(root)) {}

    const Engine::Handle<Engine::SceneNode> Root;
};

}
