/*
 * Gives its user a uniquely named folder on disk for as long as an object lives.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// An empty folder, which is deleted with this object.
class TemporaryFolder {
public:
    TemporaryFolder() {
        // mkdtemp overwrites the six X's in place, so it needs a writable string.
        std::string path = std::filesystem::temp_directory_path() / "test.XXXXXX";
        if (!mkdtemp(path.data()))
            throw std::runtime_error("No temporary folder.");
        _path = path;
    }

    ~TemporaryFolder() {
        // With an error code, remove_all reports a failed deletion without throwing from the
        // destructor.
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }

    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};
