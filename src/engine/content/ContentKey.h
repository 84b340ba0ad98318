#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/scene/Template.h"

#include <functional>
#include <memory>
#include <string>

namespace Engine {

// Identifies a piece of content: by the functions that make it, which the compiler checks, or by the name
// under which it was registered with the ContentStore.
class ContentKey {
public:
    ContentKey() = default;

    ContentKey(std::string name)
        : _name(std::move(name)) {}

    ContentKey(const char* name)
        : _name(name) {}

    // The key of the template that the function builds.
    ContentKey(BuildFunction build)
        : _functions{reinterpret_cast<Function>(build)}
        , _steps(&TemplateSteps) {}

    // The key of the data asset that the function builds.
    template <class T>
        requires std::is_base_of_v<DataAsset, T>
    ContentKey(void (*build)(T&))
        : _functions{reinterpret_cast<Function>(build)}
        , _steps(&DataAssetSteps<T>) {}

    // The key of an asset that takes time to make: the first function reads, decodes or computes data on a
    // worker thread; the second makes an asset of them on the main thread.
    template <class Data, class T>
    ContentKey(Data (*read)(), Ref<T> (*make)(Data))
        : _functions{reinterpret_cast<Function>(read), reinterpret_cast<Function>(make)}
        , _steps(&ReadSteps<Data, T>) {}

    // Whether the key is not empty. Whether its content exists turns out only when it is loaded.
    bool IsValid() const { return _steps || !_name.empty(); }

    // The name that the key was made from; empty if it was made from functions.
    const std::string& Name() const { return _name; }

    std::string ToString() const { return _steps ? "made by a function" : "'" + _name + "'"; }

    friend bool operator==(const ContentKey&, const ContentKey&) = default;

    std::size_t Hash() const {
        return std::hash<std::string>()(_name) ^ std::hash<Function>()(_functions[0]);
    }

private:
    friend class ContentStore;

    using Function = void (*)();
    using Functions = std::array<Function, 2>;

    struct Steps {
        // Runs on a worker thread. Null if there is nothing to read.
        std::shared_ptr<void> (*Read)(const Functions&);
        Ref<Object> (*Make)(const Functions&, void* data);
    };

    template <class F>
    static F As(Function function) {
        return reinterpret_cast<F>(function);
    }

    static constexpr Steps TemplateSteps = {nullptr, [](const Functions& functions, void*) {
                                                return Ref<Object>(
                                                    &TemplateOf(As<BuildFunction>(functions[0])));
                                            }};

    template <class T>
    static constexpr Steps DataAssetSteps = {nullptr, [](const Functions& functions, void*) {
                                                 return Ref<Object>(
                                                     &AssetOf<T>(As<void (*)(T&)>(functions[0])));
                                             }};

    template <class Data, class T>
    static constexpr Steps ReadSteps = {
        [](const Functions& functions) -> std::shared_ptr<void> {
            return std::make_shared<Data>(As<Data (*)()>(functions[0])());
        },
        [](const Functions& functions, void* data) {
            return Ref<Object>(As<Ref<T> (*)(Data)>(functions[1])(std::move(*static_cast<Data*>(data))));
        },
    };

    std::string _name;
    Functions _functions = {};
    const Steps* _steps = nullptr;
};

}

template <>
struct std::hash<Engine::ContentKey> {
    std::size_t operator()(const Engine::ContentKey& key) const { return key.Hash(); }
};
