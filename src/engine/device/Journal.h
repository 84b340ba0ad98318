#pragma once

#include <filesystem>
#include <mutex>
#include <string_view>

namespace Engine {

// A log file for people to read, with one line and its time for each event. Only the owner of the file has
// access to it. When it becomes larger than LargestSize, the older half is removed. Any thread may add to it.
class Journal {
public:
    static constexpr std::size_t LargestSize = 256 * 1024;

    // Appends to the file if it exists. Its folder must exist.
    explicit Journal(std::filesystem::path path)
        : _path(std::move(path)) {}

    // Adds a line with the current UTC time. Throws IoError if that fails.
    void Add(std::string_view text);

private:
    void DropOlderHalf() const;

    const std::filesystem::path _path;
    std::mutex _lock;
};

}
