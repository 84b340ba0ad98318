#pragma once

namespace Quenlow::Zimbary::Gameplay::Utils::Poolable {

// A pooled object, or a component of one, that wants to know what becomes of it.
class IPoolable {
public:
    virtual ~IPoolable() = default;

    // The object has just been made.
    virtual void OnConstruct() {}

    // It was handed out.
    virtual void OnCreate() {}

    // It came back.
    virtual void OnRecycle() {}
};

}
