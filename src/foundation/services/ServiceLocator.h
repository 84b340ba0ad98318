#pragma once

#include "engine/core/Runtime.h"
#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "engine/values/TypeName.h"

#include <memory>

namespace Quenlow::Zimbary::Gameplay::Utils {

// No service is registered under the type that was asked for.
class MissingServiceError : public Engine::Error {
public:
    using Error::Error;
};

enum class AutoDispose : bool { No, Yes };

// Where every long-lived service of the game is published and found, by the type that the caller names: a
// service that was added as an interface is found only as that interface. It lives at least as long as it is
// registered. Main thread only.
class ServiceLocator {
public:
    ServiceLocator() = delete;

    // Publishes a service under T, which must be free.
    template <class T>
    static void Add(Engine::Ref<T> service) {
        if (!service)
            throw Engine::ArgumentNullError("service");
        if (const Engine::Ref<T> present = TryGet<T>())
            throw Engine::InvalidOperationError(Engine::Format(
                "Service {0} is already provided by {1}", Engine::FullTypeName<T>(), *present));
        Services().Add(&KeyOf<T>, std::make_unique<EntryOf<T>>(std::move(service)));
    }

    // Finds a service that must be there; throws MissingServiceError if it is not. Keep it as a Handle, not
    // as a reference.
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

    // Takes out the service, if there is one. While it is being disposed it can still be found.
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

    // Its address stands for the type: services are looked up all the time, and types are slow to compare.
    template <class T>
    static inline char KeyOf = 0;

    using Map = Engine::OrderedMap<const char*, std::unique_ptr<Entry>>;

    struct Registry {
        Map SERVICES_MAP;
    };

    static Map& Services() { return Engine::Part<Registry>().SERVICES_MAP; }
};

}
