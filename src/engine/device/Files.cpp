#include "engine/device/Files.h"

#include "engine/core/Error.h"
#include "engine/core/Runtime.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <unistd.h>

namespace Engine {

namespace {

namespace fs = std::filesystem;

struct Folder {
    std::string Path;
};

fs::path UsualFolder() {
    const fs::path name = fs::read_symlink("/proc/self/exe").stem();
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return fs::path(data) / name;
    if (const char* home = std::getenv("HOME"); home && *home)
        return fs::path(home) / ".local/share" / name;
    return fs::current_path() / name;
}

[[noreturn]] void ThrowLastError(const char* what, const fs::path& path) {
    throw IoError(std::string(what) + " \"" + path.string() + "\": " + std::strerror(errno));
}

template <class Content>
Content ReadWhole(const fs::path& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::error_code error;
    if (!file || !fs::is_regular_file(path, error))
        throw IoError("Cannot read \"" + path.string() + "\".");
    Content content(static_cast<std::size_t>(file.tellg()), 0);
    file.seekg(0);
    file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()));
    if (!file)
        throw IoError("Cannot read \"" + path.string() + "\" to its end.");
    return content;
}

// A new file beside the one that it is to replace. It is deleted again unless Commit succeeds.
class TemporaryFile {
public:
    explicit TemporaryFile(const fs::path& path)
        : _path(path)
        , _temporary(path.string() + ".XXXXXX")
        , _file(mkostemp(_temporary.data(), O_CLOEXEC)) {
        if (_file < 0)
            ThrowLastError("Cannot write", _path);
    }

    TemporaryFile(const TemporaryFile&) = delete;
    TemporaryFile& operator=(const TemporaryFile&) = delete;

    ~TemporaryFile() {
        close(_file);
        if (!_isCommitted)
            unlink(_temporary.c_str());
    }

    void Write(ByteView content) {
        while (!content.empty()) {
            const ssize_t written = write(_file, content.data(), content.size());
            if (written < 0 && errno != EINTR)
                ThrowLastError("Cannot write", _path);
            content = content.subspan(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
        }
    }

    // Replaces the old file. To be flushed, the content must be on the disk before the file is renamed.
    void Commit(Flush flush) {
        const bool isFlushed = flush == Flush::Yes;
        if ((isFlushed && fsync(_file) != 0) || rename(_temporary.c_str(), _path.c_str()) != 0)
            ThrowLastError("Cannot write", _path);
        _isCommitted = true;
        if (!isFlushed)
            return;
        const fs::path folder = _path.has_parent_path() ? _path.parent_path() : ".";
        const int directory = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        if (directory >= 0) {
            fsync(directory);
            close(directory);
        }
    }

private:
    fs::path _path;
    std::string _temporary;
    int _file;
    bool _isCommitted = false;
};

}

std::string DataFolder() {
    const std::string& folder = Part<Folder>().Path;
    if (folder.empty())
        SetDataFolder(UsualFolder());
    return folder;
}

void SetDataFolder(const fs::path& folder) {
    const fs::path whole = fs::absolute(folder).lexically_normal();
    if (fs::create_directories(whole))
        fs::permissions(whole, fs::perms::owner_all);
    Part<Folder>().Path = (whole.has_filename() ? whole : whole.parent_path()).string();
}

Bytes ReadFile(const fs::path& path) {
    return ReadWhole<Bytes>(path);
}

std::string ReadTextFile(const fs::path& path) {
    return ReadWhole<std::string>(path);
}

void WriteFile(const fs::path& path, ByteView content, Flush flush) {
    TemporaryFile file(path);
    file.Write(content);
    file.Commit(flush);
}

void WriteTextFile(const fs::path& path, std::string_view content) {
    WriteFile(path, BytesOf(content));
}

}
