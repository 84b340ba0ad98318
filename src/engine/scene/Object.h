#pragma once

#include "engine/core/Counted.h"
#include "engine/tasks/Cancellation.h"

#include <optional>
#include <string>

namespace Engine {

// Base of what the engine can destroy before the last reference to it has gone: scene objects, components and
// assets. From then on handles to it read as none; its plain fields stay readable for its functions that are
// still running.
class Object : public Counted {
public:
    ~Object() override;

    virtual const std::string& Name() const { return _name; }

    virtual void SetName(std::string name) { _name = std::move(name); }

    // Different for every object of a run.
    int Id() const { return _id; }

    bool IsDestroyed() const { return _isDestroyed; }

    // Cancelled when the object is destroyed.
    const CancellationToken& LifeToken() const;

protected:
    Object();

    // Handles read as none from here on.
    void MarkDestroyed();

private:
    friend void DestroyNow(Object&);

    virtual void OnDestroyRequested() { MarkDestroyed(); }

    std::string _name;
    const int _id;
    // What the lifetime tells handles, at hand for the object itself.
    bool _isDestroyed = false;
    mutable std::optional<CancellationSource> _life;
};

// Destroys a scene object with all below it, a component, or an asset when the frame destroys what was given
// up. One that has gone already is left alone.
void Destroy(const Handle<Object>& object);

// The same inside this call.
void DestroyNow(Object& object);

}
