#pragma once

#include "audio/GameAudio.h"
#include "player/click/InteractionContext.h"
#include "player/PlayersTest.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/HoldableItem.h"

// A test in which the player can use things, with a real server. The catalogue has a cup and a mug to hold.
class ThingsTest : public PlayersTest {
protected:
    using Command = Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;
    using IClickableEntity = Quenlow::Zimbary::Gameplay::Entities::Clickable::IClickableEntity;
    using HoldableItem = Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem;

    ThingsTest();

    // Makes an inactive object. It becomes an entity with this id when it is activated.
    static Engine::SceneNode& AddThing(const std::string& id, const Engine::Vector3& position = {0, 0, 0});

    // Performs the thing's first command and waits until the server's answers have been handled.
    void Use(IClickableEntity& thing);

    // The name of the item that the local player holds, or "".
    std::string Held() const;

    GameAudio Audio;
    const Engine::Ref<Command> Tap = Engine::Make<Command>();
    const Engine::Ref<HoldableItem> Cup = MakeItem(1, "Cup");
    const Engine::Ref<HoldableItem> Mug = MakeItem(2, "Mug");

private:
    static Engine::Ref<HoldableItem> MakeItem(int id, const char* name);
};
