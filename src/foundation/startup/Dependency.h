#pragma once

#include "engine/values/TypeName.h"

#include <string>

namespace Quenlow::DependencyScheduler::Data {

// A token that start-up steps provide and require. Dependency<T>::Token() is the only one for its T, by
// convention the type of a service: it stands for "T is registered". Dependency<> is any of them.
template <class T = void>
class Dependency;

template <>
class Dependency<void> {
public:
    Dependency(const Dependency&) = delete;
    Dependency& operator=(const Dependency&) = delete;
    virtual ~Dependency() = default;

    // As in "Dependency(Game.CameraService)".
    virtual std::string ToString() const = 0;

protected:
    Dependency() = default;
};

template <class T>
class Dependency final : public Dependency<> {
public:
    static const Dependency* Token() {
        static const Dependency token;
        return &token;
    }

    std::string ToString() const override { return "Dependency(" + Engine::FullTypeName<T>() + ")"; }

private:
    Dependency() = default;
};

// Which token, or none. Tokens live for ever.
using DependencyToken = const Dependency<>*;

}
