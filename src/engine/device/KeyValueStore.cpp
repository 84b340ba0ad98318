#include "engine/device/KeyValueStore.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

namespace {

// A failure of the database, with its code.
class StoreError : public IoError {
public:
    StoreError(sqlite3* database, int code)
        : IoError(database ? sqlite3_errmsg(database) : sqlite3_errstr(code))
        , IsDamage((code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB) {}

    const bool IsDamage;
};

// The open file of the store. If a process was killed while writing, its unfinished changes are undone at the
// first access.
class Database {
public:
    explicit Database(const std::string& path) {
        // The file is created here, because the library would let other users read it. Its journal gets the
        // same permissions.
        const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
        if (file < 0 || fchmod(file, S_IRUSR | S_IWUSR) != 0)
            Log::Warning("The stored settings may not be their owner's alone.");
        if (file >= 0)
            close(file);
        sqlite3* opened = nullptr;
        const int code = sqlite3_open_v2(path.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
        _database.reset(opened);
        Check(code, SQLITE_OK);
        sqlite3_busy_timeout(opened, 1000);
        Run("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    void Run(const char* statement) {
        Check(sqlite3_exec(Get(), statement, nullptr, nullptr, nullptr), SQLITE_OK);
    }

    void Check(int code, int expected) {
        if (code != expected)
            throw StoreError(Get(), code);
    }

    sqlite3* Get() const { return _database.get(); }

private:
    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> _database{nullptr, &sqlite3_close};
};

class Statement {
public:
    Statement(Database& database, const char* text)
        : _database(database) {
        database.Check(sqlite3_prepare_v2(database.Get(), text, -1, &_statement, nullptr), SQLITE_OK);
    }

    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    ~Statement() { sqlite3_finalize(_statement); }

    void Bind(int index, const std::string& text) {
        _database.Check(
            sqlite3_bind_text64(_statement, index, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8),
            SQLITE_OK);
    }

    void Bind(int index, int value) {
        _database.Check(sqlite3_bind_int(_statement, index, value), SQLITE_OK);
    }

    void Bind(int index, float value) {
        _database.Check(sqlite3_bind_double(_statement, index, value), SQLITE_OK);
    }

    // Whether there is a next row.
    bool Next() {
        const int code = sqlite3_step(_statement);
        if (code != SQLITE_DONE)
            _database.Check(code, SQLITE_ROW);
        return code == SQLITE_ROW;
    }

    void Run() {
        Next();
        sqlite3_reset(_statement);
    }

    std::string Text(int column) const {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
        return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(_statement, column)))
                    : "";
    }

    std::variant<std::string, int, float> Value(int column) const {
        switch (sqlite3_column_type(_statement, column)) {
        case SQLITE_INTEGER:
            return sqlite3_column_int(_statement, column);
        case SQLITE_FLOAT:
            return static_cast<float>(sqlite3_column_double(_statement, column));
        default:
            return Text(column);
        }
    }

private:
    Database& _database;
    sqlite3_stmt* _statement = nullptr;
};

// Renames a damaged file, so that the next save creates a new one. The old file is kept for examination.
void PutAside(const std::string& path) {
    // The library would apply an old journal to the new file.
    std::remove((path + "-journal").c_str());
    std::rename(path.c_str(), (path + ".damaged").c_str());
}

}

KeyValueStore::KeyValueStore()
    : _path(DataFolder() + "/settings.db") {
    Runtime::Current().PauseChanged().Subscribe(_whenPaused);
    try {
        Load();
    } catch (const StoreError& error) {
        Log::Error("The stored settings cannot be read: " + std::string(error.what()));
        if (!error.IsDamage)
            return;
        PutAside(_path);
        // The entries that could still be read go into the new file.
        for (const auto& [key, value] : _entries)
            _changed.insert(key);
    }
}

KeyValueStore::~KeyValueStore() {
    Runtime::Current().PauseChanged().Unsubscribe(_whenPaused);
    Save();
}

void KeyValueStore::Load() {
    Database database(_path);
    Statement rows(database, "SELECT key, value FROM settings");
    while (rows.Next())
        _entries.insert_or_assign(rows.Text(0), rows.Value(1));
}

bool KeyValueStore::Has(std::string_view key) const {
    return _entries.contains(key);
}

template <class T>
T KeyValueStore::Get(std::string_view key, T fallback) const {
    const auto found = _entries.find(key);
    const T* value = found == _entries.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
}

std::string KeyValueStore::GetText(std::string_view key, std::string_view fallback) const {
    return Get(key, std::string(fallback));
}

int KeyValueStore::GetInt(std::string_view key, int fallback) const {
    return Get(key, fallback);
}

float KeyValueStore::GetFloat(std::string_view key, float fallback) const {
    return Get(key, fallback);
}

void KeyValueStore::Set(std::string_view key, Value value) {
    _changed.emplace(key);
    _entries.insert_or_assign(std::string(key), std::move(value));
}

void KeyValueStore::Delete(std::string_view key) {
    const auto found = _entries.find(key);
    if (found == _entries.end())
        return;
    _changed.emplace(key);
    _entries.erase(found);
}

void KeyValueStore::Save() {
    if (_changed.empty())
        return;
    try {
        Database database(_path);
        // If the database is closed before the commit, all changes are undone.
        database.Run("BEGIN IMMEDIATE");
        Statement set(database, "INSERT OR REPLACE INTO settings (key, value) VALUES (?1, ?2)");
        Statement remove(database, "DELETE FROM settings WHERE key = ?1");
        for (const std::string& key : _changed) {
            const auto entry = _entries.find(key);
            Statement& statement = entry == _entries.end() ? remove : set;
            statement.Bind(1, key);
            if (entry != _entries.end())
                std::visit([&](const auto& value) { set.Bind(2, value); }, entry->second);
            statement.Run();
        }
        database.Run("COMMIT");
        _changed.clear();
    } catch (const StoreError& error) {
        Log::Error("The settings cannot be stored: " + std::string(error.what()));
    }
}

}
