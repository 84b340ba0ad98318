#pragma once

#include "avatar/assembly/Recipe.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/scene/DataAsset.h"
#include "engine/values/OrderedMap.h"

namespace AvatarAssembly {

// Races and recipes by name. Each is made on a worker thread when it is first requested, so the functions
// that make them must be thread-safe. If one throws, the result is empty and the error is logged.
class Wardrobe final : public Engine::DataAsset {
public:
    // --- Authoring ---

    void AddRace(std::string name, std::function<Race()> make) {
        _races.Add(std::move(name), std::move(make));
    }

    void AddRecipe(std::string name, std::function<Recipe()> make) {
        _recipes.Add(std::move(name), std::move(make));
    }

    // --- Reading ---

    bool HasRace(std::string_view name) const { return _races.Has(name); }

    bool HasRecipe(std::string_view name) const { return _recipes.Has(name); }

    // Returns null while the race is being made. The name must be known.
    const Race* FindRace(std::string_view name) { return _races.Find(name); }

    const Recipe* FindRecipe(std::string_view name) { return _recipes.Find(name); }

private:
    template <class T>
    class Shelf {
    public:
        void Add(std::string name, std::function<T()> make) {
            _entries.Add(std::move(name), {std::move(make), {}});
        }

        bool Has(std::string_view name) const { return _entries.Contains(name); }

        const T* Find(std::string_view name) {
            Entry& entry = _entries.At(name);
            if (!entry.Made) {
                entry.Made = Engine::RunOnWorker([make = entry.Make, name = std::string(name)] {
                    try {
                        return std::make_shared<const T>(make());
                    } catch (const std::exception& failure) {
                        Engine::Log::Error(fmt::format("'{}' can't be made: {}", name, failure.what()));
                        return std::make_shared<const T>();
                    }
                });
            }
            return entry.Made->IsCompleted() ? entry.Made->Get().get() : nullptr;
        }

    private:
        struct Entry {
            std::function<T()> Make;
            std::optional<Engine::Task<std::shared_ptr<const T>>> Made;
        };

        Engine::OrderedMap<std::string, Entry> _entries;
    };

    Shelf<Race> _races;
    Shelf<Recipe> _recipes;
};

}
