#pragma once

#include "engine/core/Runtime.h"
#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "engine/values/TypeName.h"

#include <memory>

namespace Quenlow::Zimbary::Gameplay::Utils {

// No service is registered under the requested type.
class MissingServiceError : public Engine::Error {
public:
    using Error::Error;
};

enum class AutoDispose : bool { No, Yes };

// The registry of the game's long-lived services. A service is found only by the type under which it was
// added, for example an interface. The registry keeps its services alive. Main thread only.
class ServiceLocator {
public:
    ServiceLocator() = delete;

    // Registers a service under T. Throws if T is already registered.
    template <class T>
    static void Add(Engine::Ref<T> service) {
        if (!service)
            throw Engine::ArgumentNullError("service");
        if (const Engine::Ref<T> present = TryGet<T>())
            throw Engine::InvalidOperationError(Engine::Format(
                "Service {0} is already provided by {1}", Engine::FullTypeName<T>(), *present));
        Services().Add(&KeyOf<T>, std::make_unique<EntryOf<T>>(std::move(service)));
    }

    // Returns the service, or throws MissingServiceError. Callers that store it should use a Handle, not a
    // Ref.
    template <class T>
    static Engine::Ref<T> Get() {
        if (Engine::Ref<T> service = TryGet<T>())
            return service;
        throw MissingServiceError("Service " + Engine::FullTypeName<T>() + " is not registered");
    }

    // The service, or none.
    template <class T>
    static Engine::Ref<T> TryGet() {
        const std::unique_ptr<Entry>* entry = Services().Find(&KeyOf<T>);
        return entry ? static_cast<const EntryOf<T>&>(**entry).Service : nullptr;
    }

    // Removes the service, if there is one. It can still be found while it is being disposed.
    template <class T>
    static void Remove(AutoDispose autoDispose) {
        const Engine::Ref<T> service = TryGet<T>();
        if (!service)
            return;
        if (autoDispose == AutoDispose::Yes) {
            if (auto* disposable = dynamic_cast<Engine::IDisposable*>(service.Get()))
                disposable->Dispose();
        }
        Services().Remove(&KeyOf<T>);
    }

private:
    struct Entry {
        virtual ~Entry() = default;
    };

    template <class T>
    struct EntryOf final : Entry {
        explicit EntryOf(Engine::Ref<T> service)
            : Service(std::move(service)) {}

        const Engine::Ref<T> Service;
    };

    // The variable's address identifies the type. This is faster than comparing type information.
    template <class T>
    static inline char KeyOf = 0;

    using Map = Engine::OrderedMap<const char*, std::unique_ptr<Entry>>;

    struct Registry {
        Map SERVICES_MAP;
    };

    static Map& Services() { return Engine::Part<Registry>().SERVICES_MAP; }
};

}
