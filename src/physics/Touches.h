#pragma once

#include "physics/ShapeCollider.h"

#include <vector>

namespace Engine {

// Knows who is in which trigger and who has run into whom, and tells what has changed.
class Touches {
public:
    // In this step, the two have run into each other or still lie together.
    void Add(ShapeCollider& first, ShapeCollider& second);

    // Once the step's bodies have moved: tells the objects that are concerned.
    void Tell(PhysicsWorld& world);

private:
    struct Pair {
        Pair(ShapeCollider& first, ShapeCollider& second);

        friend bool operator<(const Pair& a, const Pair& b) { return a.Ids < b.Ids; }

        std::pair<int, int> Ids;
        Handle<ShapeCollider> First;
        Handle<ShapeCollider> Second;
    };

    using Pairs = std::vector<Pair>;

    struct News {
        void (Component::*Callback)(Collider&);
        Handle<SceneNode> Receiver;
        Handle<ShapeCollider> Other;
    };

    void CompareTriggers(const PhysicsWorld& world);
    void CompareCollisions();

    // The trigger comes first.
    Pairs _inside;
    Pairs _found;
    Pairs _collided;
    Pairs _together;
    std::vector<News> _news;
};

}
