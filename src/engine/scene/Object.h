#pragma once

#include "engine/core/Counted.h"
#include "engine/tasks/Cancellation.h"

#include <optional>
#include <string>

namespace Engine {

// Base of scene objects, components and assets: the engine can destroy them while references to them are
// left. From then on handles read as none; plain fields stay readable for member functions that are still
// running.
class Object : public Counted {
public:
    ~Object() override;

    virtual const std::string& Name() const { return _name; }

    virtual void SetName(std::string name) { _name = std::move(name); }

    // Unique among all objects of the process.
    int Id() const { return _id; }

    bool IsDestroyed() const { return _isDestroyed; }

    // Cancelled when the object is destroyed.
    const CancellationToken& LifeToken() const;

protected:
    Object();

    // From here on handles to the object read as none.
    void MarkDestroyed();

private:
    friend void DestroyNow(Object&);

    virtual void OnDestroyRequested() { MarkDestroyed(); }

    std::string _name;
    const int _id;
    // A copy of the lifetime's flag, for quick access by the object itself.
    bool _isDestroyed = false;
    mutable std::optional<CancellationSource> _life;
};

// Destroys a scene object with all its descendants, a component or an asset: later in this frame, after the
// late callbacks or after drawing. Does nothing if the object is already destroyed.
void Destroy(const Handle<Object>& object);

// Destroys the object inside this call.
void DestroyNow(Object& object);

}
