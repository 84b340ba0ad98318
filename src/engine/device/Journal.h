#pragma once

#include <filesystem>
#include <mutex>
#include <string_view>

namespace Engine {

// A text file that tells what happened and when, line by line, for people to read. Only its owner can. It
// stays small: once it has grown too long, the older half goes. Any thread may add to it.
class Journal {
public:
    static constexpr std::size_t LargestSize = 256 * 1024;

    // Goes on with the file if there is one; its folder must exist.
    explicit Journal(std::filesystem::path path)
        : _path(std::move(path)) {}

    // Throws IoError if that fails.
    void Add(std::string_view text);

private:
    void DropOlderHalf() const;

    const std::filesystem::path _path;
    std::mutex _lock;
};

}
