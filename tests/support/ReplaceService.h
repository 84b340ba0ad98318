#pragma once

#include "foundation/services/ServiceLocator.h"

// Registers a service in place of the present one, if there is one.
template <class T>
void ReplaceService(Engine::Ref<T> service) {
    using Quenlow::Zimbary::Gameplay::Utils::AutoDispose;
    using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
    ServiceLocator::Remove<T>(AutoDispose::No);
    ServiceLocator::Add(std::move(service));
}
