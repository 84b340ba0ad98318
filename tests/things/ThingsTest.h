#pragma once

#include "audio/GameAudio.h"
#include "player/click/InteractionContext.h"
#include "player/PlayersTest.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/HoldableItem.h"

// A room in which the player can use things, on a real server. The catalogue has a cup and a mug to hold.
class ThingsTest : public PlayersTest {
protected:
    using Command = Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;
    using IClickableEntity = Quenlow::Zimbary::Gameplay::Entities::Clickable::IClickableEntity;
    using HoldableItem = Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem;

    ThingsTest();

    // An object that is off, so that it can be built, and becomes an entity of this id once it is on.
    static Engine::SceneNode& AddThing(const std::string& id, const Engine::Vector3& position = {0, 0, 0});

    // Does what the thing offers first, and waits for the server's answer.
    void Use(IClickableEntity& thing);

    // What the local player holds, or an empty text.
    std::string Held() const;

    GameAudio Audio;
    const Engine::Ref<Command> Tap = Engine::Make<Command>();
    const Engine::Ref<HoldableItem> Cup = MakeItem(1, "Cup");
    const Engine::Ref<HoldableItem> Mug = MakeItem(2, "Mug");

private:
    static Engine::Ref<HoldableItem> MakeItem(int id, const char* name);
};
