#include "engine/device/Journal.h"

#include "engine/core/Clock.h"
#include "engine/core/Error.h"
#include "engine/device/Files.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fmt/chrono.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

void Journal::Add(std::string_view text) {
    const auto now = std::chrono::floor<std::chrono::seconds>(Clock::UtcNow());
    const std::string line = fmt::format("{:%F %T} {}\n", now, text);

    const std::lock_guard lock(_lock);
    const int file = open(_path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, S_IRUSR | S_IWUSR);
    const bool isWritten =
        file >= 0 && write(file, line.data(), line.size()) == static_cast<ssize_t>(line.size());
    const std::string reason = std::strerror(errno);
    struct stat status = {};
    const bool isTooLong =
        isWritten && fstat(file, &status) == 0 && status.st_size > static_cast<off_t>(LargestSize);
    if (file >= 0)
        close(file);
    if (!isWritten)
        throw IoError("Cannot write \"" + _path.string() + "\": " + reason);
    if (isTooLong)
        DropOlderHalf();
}

void Journal::DropOlderHalf() const {
    const std::string content = ReadTextFile(_path);
    const std::size_t end = content.find('\n', content.size() - LargestSize / 2);
    WriteTextFile(_path, std::string_view(content).substr(std::min(end, content.size() - 1) + 1));
}

}
