#pragma once

#include "engine/core/Callback.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

// Small settings by key, which are kept on the disk: Part<KeyValueStore>(). Changes can be read at once. They
// are written to the disk by Save, when the application pauses and when it ends, always all of them or none.
// An entry that is read as another type than it was set as gives the fallback. Main thread only.
class KeyValueStore {
public:
    KeyValueStore();
    ~KeyValueStore();
    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

    bool Has(std::string_view key) const;

    std::string GetText(std::string_view key, std::string_view fallback = "") const;
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;

    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

    void SetInt(std::string_view key, int value) { Set(key, value); }

    void SetFloat(std::string_view key, float value) { Set(key, value); }

    void Delete(std::string_view key);

    // Writes all changes to the disk now. A failure is logged, and the changes wait for the next save.
    void Save();

private:
    using Value = std::variant<std::string, int, float>;

    void Load();
    template <class T>
    T Get(std::string_view key, T fallback) const;
    void Set(std::string_view key, Value value);

    Callback<void(bool)> _whenPaused = [this](bool) { Save(); };
    std::string _path;
    std::map<std::string, Value, std::less<>> _entries;
    std::set<std::string, std::less<>> _changed;
};

}
