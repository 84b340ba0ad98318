#pragma once

#include "engine/values/TypeName.h"

#include <string>

namespace Quenlow::DependencyScheduler::Data {

// A token that start-up steps provide and require. Dependency<T>::Token() is the only token for T; by
// convention T is the type of a service, and the token means that it is registered. Dependency<> is the base
// of all tokens.
template <class T = void>
class Dependency;

template <>
class Dependency<void> {
public:
    Dependency(const Dependency&) = delete;
    Dependency& operator=(const Dependency&) = delete;
    virtual ~Dependency() = default;

    // For example "Dependency(Game.CameraService)".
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

// A token, or none. Tokens are never destroyed.
using DependencyToken = const Dependency<>*;

}
