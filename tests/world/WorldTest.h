/*
 * Gives derived tests a registered entity system and a settings asset with its section. The system
 * is a member, so it is created before the constructor body loads the settings, and it is
 * registered after them.
 */
#pragma once

#include "foundation/services/ServiceLocator.h"
#include "support/EngineTest.h"
#include "world/entities/EntitySystem.h"

// A test in a world with the entity system and its settings.
class WorldTest : public EngineTest {
protected:
    using EntityId = Quenlow::Zimbary::Gameplay::Entities::EntityId;
    using EntitySystem = Quenlow::Zimbary::Gameplay::Entities::EntitySystem;

    WorldTest() {
        Engine::AssetOf(BuildSettings);
        Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Add(Entities);
    }

    static void BuildSettings(Quenlow::Zimbary::Gameplay::Configuration::Settings& settings) {
        settings._configurationSections = {
            Engine::Make<Quenlow::Zimbary::Gameplay::Entities::EntitySystemSettings>()};
    }

    const Engine::Ref<EntitySystem> Entities = Engine::Make<EntitySystem>();
};
