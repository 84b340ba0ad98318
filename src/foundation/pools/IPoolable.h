#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

// A pooled object, or a component of one, that is notified by its pool.
class IPoolable {
public:
    virtual ~IPoolable() = default;

    // The pool has created the object.
    virtual void OnConstruct() {}

    // The pool has handed out the object.
    virtual void OnCreate() {}

    // The object was returned to the pool.
    virtual void OnRecycle() {}
};

}
